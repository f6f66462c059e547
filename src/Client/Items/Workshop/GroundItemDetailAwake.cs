using Quorlane.Client.Hub;
using Quorlane.Client.Sound;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Items;

/// <summary>The screen where a piece of equipment awakens for a terrain, and gets a random skill.</summary>
public sealed class GroundItemDetailAwake : GearFrame
{
    const string Address = "menu/ItemDetailAwake";

    internal enum Mode { SelectArea, SelectMaterial }

    Mode mode_;
    dg.terrain.Index area_;

    public ItemDetailBaseSelectArea baseSelectArea_ { get; set; } = null!;
    /// <summary>The parts that are only visible while the player chooses a terrain.</summary>
    public SceneObject[] AreaParts { get; set; } = [];
    /// <summary>The parent of the effects behind the item.</summary>
    public SceneObject AnimeRear { get; set; } = null!;

    protected override string? Welcome => mode_ == Mode.SelectMaterial ? "VO_102_SHOP_16" : null;
    protected override string Sound => "SE_SYS_ITEM_KAKUSEI";
    protected override string Question => Words.Of(EQUIP_AWAKENING__DIALOG_AWAKENING, ("area", Data.GetTerrainName(area_)));
    protected override string Praise => Words.Of(EQUIP_AWAKENING__TEXT_SUCCESS);

    public override void OnStartFrame(FrameOption opt)
    {
        opt.Caption = new XString.ID(EQUIP_AWAKENING_SELECT__CAPTION).Get();
        base.OnStartFrame(opt);
    }

    public override void OnChangeState(FrameOption opt)
    {
        mode_ = (Mode)opt.GetIntParam("Mode", 0);
        area_ = (dg.terrain.Index)opt.GetIntParam("Area", (int)dg.terrain.Index.INDOOR);
        opt.InfoButtonEntry = "talkhelp_strength_equip_awake";
        base.OnChangeState(opt);
    }

    public override void OnSaveState(FrameOption opt) => opt.UriParam["Area"] = $"{(int)area_}";

    public void OnChangeSelectArea(SceneObject button)
    {
        area_ = ItemDetailBaseSelectArea.TerrainFromName(button);
        Setup(item_!);
    }

    public void OnDecideSelectArea() => GroundMain.PushState($"{Address}?Mode={(int)Mode.SelectMaterial}&Area={(int)area_}", new() { Param = new object?[] { item_, itemList_ } });
    public void OnConfirmSkill() => GroundItemDetailAwakeSkillWindow.Open(item_!);
    public void OnMaterialList() => DialogItemAwakeMaterialList.Open(item_!);

    private protected override GearGrowth NextStep(Item item, bool carriesOut) => GearGrowth.Awakening(item, area_, carriesOut);

    private protected override void ShowNext(Item item, GearGrowth next)
    {
        // All names with "Area" stand for the terrain for which the item awakens.
        bool choosesTerrain = mode_ == Mode.SelectArea;
        foreach (var part in AreaParts) part.Active = choosesTerrain;
        decideButton_.Object.Active = !choosesTerrain;
        baseSelectMaterial_.Object.Active = !choosesTerrain;
        baseSelectArea_.Setup(next.Terrains, area_);
        // baseParamAttr_ shows the level and the terrain of the item. Show the terrain that the item would get.
        baseParamAttr_.AreaSet(area_);
    }

    /// <summary>Plays the scene in which the item awakens, and then shows the item with effects around it.</summary>
    private protected override async Routine Celebrate(Production show)
    {
        // In the names of these scenes, "Kakusei" means awakening.
        await show.PlayScene("production/Item_Kakusei", Object, scene =>
        {
            foreach (string name in new[] { "Picture", "Echo", "SecondEcho" }) scene.Part<Image>(name).Sprite = baseCommon_.itemOnePictureImage_.Sprite;
        });
        item_!.ReadBaseParameterByXid((int)item_.XId);
        baseCommon_.SetCommon(item_);
        baseCommon_.Object.Active = true;
        Run(show.PlayScene("production/Kakusei_B_rear", AnimeRear));
        await show.PlayScene("production/Kakusei_B_front", Object);
    }

    private protected override async Routine ContinueAfterImprovement(Item itemBefore, Item item)
    {
        int rank = AwakeSkill.Of(item).FirstOrDefault(skill => skill.Index == item.AwakeSkillIndex).Rank;
        await DialogItemAwakeResult.OpenAddition(item.AwakeSkillIndex, rank);
        SoundSystem.Instance.GroundPlayVoice(ShopVoices.ItemFinished);
        GroundMain.BackToFrame(ItemListPath);
    }
}
