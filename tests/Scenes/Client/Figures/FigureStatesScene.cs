using Quorlane.Client.Graphics;
using Quorlane.Client.Shell;
using Quorlane.Client.lunet.graphics;
using Quorlane.Engine;
using Quorlane.GameCore.Data;

namespace Quorlane.TestScenes;

/// <summary>Shows figures in all states: with equipment, faces, status signs, movements and shadows, and half hidden.</summary>
sealed class FigureStatesScene : GameScene
{
    const int Columns = 4;

    static readonly string[] gear = ["swd01", "two01", "pol01", "gun02", "shd02", "swd01 shd01", "swd17 shd04", "swd04 shd05"];
    static readonly string[] marks = ["sleep", "confusion", "poison", "seal", "blind", "tied", "pinned", "guard"];
    static readonly string[] skins = ["kingslime", "iceslime", "emberwolf", "rockdrake", "vampbat", "owl", "deepfish", "irongolem"];

    readonly List<Client.lunet.Frame> shown = [];

    public FigureStatesScene()
    {
        Do("read all news", News.Read);
        Do("look at an empty place", () =>
        {
            EmptyPlace.Open();
            MainCamera.Instance.SetMainCameraDungeonNormalModeParameter();
        });
        Row("gear in one hand and in both", gear, (model, things) =>
        {
            foreach (string thing in things.Split(' ')) model.SetEquip(Crc32.Of(thing));
        });
        Row("gear while walking", gear, (model, things) =>
        {
            foreach (string thing in things.Split(' ')) model.SetEquip(Crc32.Of(thing));
            Move(model, "walk");
        });
        Row("faces", ["wait00", "damage", "sleeploop", "victory"], (model, movement) =>
        {
            Move(model, movement);
            model.SetScale(1.6f, 1.6f, 1.6f);
        });
        Row("no longer quite alive", ["wait00", "walk", "wait00 swd01", "walk pol01"], (model, way) =>
        {
            string[] words = way.Split(' ');
            if (words.Length > 1) model.SetEquip(Crc32.Of(words[1]));
            model.SetZombi(true);
            model.AddManpu(Crc32.Of("undead"));
            Move(model, words[0]);
        });
        Row("skills of their own", ["cast", "throw", "whirl swd01", "cast pol01"], (model, way) =>
        {
            string[] words = way.Split(' ');
            if (words.Length > 1) model.SetEquip(Crc32.Of(words[1]));
            Move(model, words[0]);
        });
        Row("ghosts", ["", "swd01", "walk", "pol01"], (model, way) =>
        {
            if (way is not ("" or "walk")) model.SetEquip(Crc32.Of(way));
            if (way == "walk") Move(model, way);
            model.SetGhostBlend(true);
        });
        Row("signs at all places", marks, (model, mark) => model.AddManpu(Crc32.Of(mark)));
        Wait(0.5f);
        Look("signs move");
        Row("skins, and who flies", skins, (_, _) => { }, name => name);
        Row("simple shadows", ["", "", "", ""], (model, _) =>
        {
            GlobalDirectionalLight.Instance.SetShadowType(0);
            model.SetCircleShadow(true);
        });
        Do("things that were laid down again", () =>
        {
            Clear();
            foreach (var (i, name) in (string[])[.. "potion scroll wand chest".Split(' ')] is var names ? names.Concat(names).Index() : [])
            {
                var item = ItemModel.CreateFromNative(0, name, "item", name);
                Place(item, i);
                item.SetAcquiredMode(i >= Columns);
                shown.Add(item);
            }
        });
        Wait(0.2f);
        Look("things that were laid down again");
        Do("somebody big stands before the party", () =>
        {
            Clear();
            MainCamera.Instance.SetCameraMode(MainCamera.CameraMode.CAMERA_MODE_BOSS);
            Add("akari", 1);
            foreach (int column in (int[])[1, 3])
            {
                var golem = Add("irongolem", column);
                golem.SetScale(1.5f, 1.5f, 1.5f);
                golem.SetPosition((column - 1.5f) * -1.5f, 0, -0.6f);
            }
        });
        Wait(0.5f);
        Look("somebody big stands before the party");
        Do("a board with banners", () =>
        {
            Clear();
            var board = GimmickModel.Create("noticeboard");
            shown.Add(board);
            board.SetBanners(Bundles.Load("banner").Contents.Select(banner => Bundles.Find<Sprite>("banner/" + banner.Name)).OfType<Sprite>().Take(3));
        });
        Wait(0.3f);
        Look("a board with banners");
        Wait(4.8f);
        Look("the next banner comes");
        Do("pictures of a screen", () =>
        {
            Clear();
            Layouts.Create("ground/Figures", Canvas);
            foreach (var (place, who) in (ReadOnlySpan<(string, string)>)[("Large", "gantetsu"), ("Small1", "akari"), ("Small2", "slime"), ("Small3", "owl")])
                Canvas.Find(place)!.GetOrAdd<TempRenderImage>().CreatureIndex = (dg.creature.Index)MasterTables.Shared.Key<dg.creature.Index>(who);
            Canvas.Find("Large")!.Get<TempRenderImage>()!.SetAnimation("victory");
        });
        Wait(0.5f);
        Look("pictures of a screen");
    }

    void Row(string name, string[] states, Action<CharacterModel, string> change, Func<string, string>? who = null)
    {
        Do(name, () =>
        {
            Clear();
            foreach (var (i, state) in states.Index()) change(Add(who?.Invoke(state) ?? (i % 2 == 0 ? "akari" : "gantetsu"), i), state);
        });
        Wait(0.35f);
        Look(name);
    }

    CharacterModel Add(string who, int place)
    {
        var model = CharacterModel.CreateFromNative(0, 0, Crc32.Of(who), NormalModel.MarkerType.NONE, CharacterModel.BuildMode.DUNGEON);
        model.SetSpotDependent(NormalModel.SpotDependentType.NONE);
        Place(model, place);
        shown.Add(model);
        return model;
    }

    static void Place(ModelBase model, int place) => model.SetPosition((place % Columns - 1.5f) * -1.5f, 0, place / Columns * 1.9f - 1.6f);

    static void Move(CharacterModel model, string movement)
    {
        model.SetCurrentAnimation("bd", movement, bLoop: true, 0);
        model.PlayAnimation("bd");
    }

    void Clear()
    {
        foreach (var frame in shown) Client.lunet.Frame.Destroy(frame);
        shown.Clear();
    }
}
