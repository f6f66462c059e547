using Quorlane.Client;
using Quorlane.Client.Characters;
using Quorlane.Client.Features.Books;
using Quorlane.Client.Hub;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Client.Ui.Lists;
using Quorlane.Client.Ui.Sorting;
using Quorlane.Client.Ui.Thumbnails;
using Quorlane.Engine;
using Quorlane.GameCore;

namespace Quorlane.TestScenes;

/// <summary>Opens the books of characters and monsters from the player's notebook. Some entries are complete, some nearly empty, and many unknown.</summary>
sealed class PictureBooksScene : GameScene
{
    const int GrownUp = 20, Friends = 2;

    static PlayerBooks Books => EntryPoints.Core.Player.Books;
    static SceneObject Screen => GroundMain.Instance!.CurrentFrame!;

    public PictureBooksScene()
    {
        Do("read all news", News.Read);
        Do("have met some", () =>
        {
            foreach (string code in (string[])["ririka", "sen", "kuroe", "igni", "minato_awake"]) Books.Characters[code] = true;
            (string, int)[] seen = [("slime", 9999), ("rat", 42), ("lampling", 0), ("bat", 5), ("snapper", 123), ("kingslime", 3), ("ratking", 0)];
            foreach (var (code, defeats) in seen)
            {
                Books.Monsters[code] = defeats < 100;
                Books.Defeats[code] = defeats;
            }
        });
        Open("CharcterSelectBaseBorad?SetSelectMode=SelectTypeScenarioDetail");
        Look("nobody tells anything");
        Open("SchoolTop");
        Do("grow up, and have something to hear", () =>
        {
            EntryPoints.Core.Player.Characters.First().Experience = Rules.Being.ExperienceAt(GrownUp);
            foreach (string place in (string[])["D11002", "D11003", "D11053"]) EntryPoints.Core.Player.Progress.RecordOf(place).Clears = 1;
        });
        Do("open the notebook", () => GroundMain.Instance!.header.OnLevelClick());
        Arrive("PlayerInformationBase");
        Tap("PlayerInformationBase/Buttons/Books");
        Arrive("PictureBookTop");
        Look("the shelf");
        Tap("PictureBookTop/List/Members");
        Arrive("PictureBookMemberList");
        Look("characters");
        Tap("PictureBookMemberList/Head/Sort");
        Tap("PictureBookMemberList/Head/Sort");
        Look("by name");
        Do("look at a new one", () => Player.Tap(Row(entry => entry is { IsNew: true, State: > GroundPictureBookMonsterDetail.Mode.Encount })));
        Until("it is open", () => GroundCharacterDetailBase.IsOpen && !ScreenLocker.IsLocked);
        Wait(0.6f);
        Look("a character");
        Check("it is new no longer", () => Books.Characters.ContainsValue(false));
        Do("close it", Player.PressBack);
        Wait(0.5f);
        Do("go back", Player.PressBack);
        Arrive("PictureBookTop");
        Tap("PictureBookTop/List/Monsters");
        Arrive("PictureBookMonsterList");
        Tap("PictureBookMonsterList/Head/Sort");
        Wait(0.3f);
        Look("monsters");
        Do("look at the first", () => Player.Tap(Row(_ => true)));
        Until("it is open", IsDetailOpen);
        Wait(0.6f);
        Look("a monster");
        Do("turn the page", () => Scenes.FindComponent<GroundPictureBookMonsterDetail>()!.OnClickLeftButton());
        Until("another is open", IsDetailOpen);
        Wait(0.6f);
        Look("the last one met");
        Do("close it", Player.PressBack);
        Wait(0.5f);
        Tap("Tab2/Disable");
        Wait(0.3f);
        Look("keepers");
        Do("go back", Player.PressBack);
        Arrive("PictureBookTop");
        Tap("PictureBookTop/List/Episodes");
        Arrive("CharcterSelectBaseBorad");
        Look("who tells something");
        Check("they are as one knows them", () => Screen.Get<CharcterSelect>()!.ListController.Items.Max(item => ((PartyStatus)item.Data!).GetLevel()) == GrownUp);
        for (int friend = 0; friend < Friends; friend++)
        {
            Do("hear who has news", () => Player.Tap(Screen.Get<CharcterSelect>()!.ListController.Items.First(HasNews).Obj!));
            Arrive("CharacterEpisode");
            Do("go back", Player.PressBack);
            Arrive("CharcterSelectBaseBorad");
        }
        Check("nobody has more", () => !Screen.Get<CharcterSelect>()!.ListController.Items.Any(HasNews));
        Do("go back", Player.PressBack);
        Arrive("PictureBookTop");
        Check("what strangers could tell is no news", () => !Screen.Get<GroundPictureBookTop>()!.NewEpisodes.Active);
        Do("have looked for wielders of swords", () => SortOption.SaveSortOption(SortOption.Mode.CharacterEpisode,
            new() { HasAllClassFileter = false, ClassFilter = [dg.xclass.Index.FIGHTER], FilterEnabled = true }));
        Tap("PictureBookTop/List/Episodes");
        Arrive("CharcterSelectBaseBorad");
        Check("nobody else is there", () => Screen.Get<CharcterSelect>()!.ListController.Items.Count == 1);
        Do("choose the first", () => Player.Tap(Screen.Get<CharcterSelect>()!.ListController.Items[0].Obj!));
        Arrive("CharacterEpisode");
    }

    static bool IsDetailOpen() => Scenes.FindComponent<GroundPictureBookMonsterDetail>() != null && !ScreenLocker.IsLocked;

    static bool HasNews(ScrollListBehaviour.ScrollItem item) => item.Obj?.Part<CharacterThumbnail>("CharacterThumbnail").Status.HasFlag(CharacterThumbnail.Stat.New) == true;

    static SceneObject Row(Func<PictureBookEntry, bool> isMeant) =>
        Screen.Get<GroundPictureBook>()!.ScrollList.Items.First(item => item.Obj != null && isMeant((PictureBookEntry)item.Data!)).Obj!;
}
