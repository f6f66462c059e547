using System.Numerics;
using Quorlane.Client;
using Quorlane.Client.Boot;
using Quorlane.Client.Dungeon;
using Quorlane.Client.Graphics;
using Quorlane.Client.Shell;
using Quorlane.Client.Ui.Widgets;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.GameCore.Runs;
using Quorlane.Rules;
using Hand = Quorlane.TestScenes.Player;
using static Quorlane.Records.KorvoItemMenuParameterConstant;
using static Quorlane.Records.MESSAGE_MD_DUNGEON;

namespace Quorlane.Tests;

/// <summary>Tests what the menus of a run offer, and which answers they send. A test fails if the game core does not expect an answer.</summary>
public sealed class RunMenuTests : GameTest
{
    public RunMenuTests()
    {
        EnterRun();
        Hand.TakeOverInput();
    }

    static Play Play => EntryPoints.Core.Runs.Play!;
    static DungeonMain Main => GameData.Instance.dungeon!;
    static SceneObject Find(string path) => Main.Object.FindPath(path)!;

    static void Tap(string path)
    {
        Hand.Press(Hand.MiddleOf(Find(path)));
        Frames(1);
        Hand.Lift();
        Frames(2);
    }

    static Rules.Item Carry(string code)
    {
        var item = Play.Run.NewItem(GameTables.Shared.Items[code]);
        Play.Run.Bag.Add(item);
        return item;
    }

    void OpenBag()
    {
        Tap("UIFooter/ManualButtons/Item/Button");
        FramesUntil(() => Main is { isOpenItemMenu_: true, itemList_.Panel.IsMoving: false });
    }

    [Fact]
    public void Each_thing_says_what_can_be_done_with_it_and_what_cannot()
    {
        Carry("POTION_HEAL_1");
        OpenBag();
        (uint Allowed, byte UseMode, MESSAGE_MD_DUNGEON Use, MESSAGE_MD_DUNGEON Throw, MESSAGE_MD_DUNGEON Put)[] cases =
        [
            (MethodIndex_ItemUse | MethodIndex_Throw | MethodIndex_Place, 7, ITEM_COMMAND_EAT, ITEM_COMMAND_THROW, ITEM_COMMAND_PUTOFF),
            (MethodIndex_Throw | MethodIndex_Exchange, 8, ITEM_COMMAND_DISABLE_SWING, ITEM_COMMAND_THROW, ITEM_COMMAND_EXCHANGE),
            (MethodIndex_ItemUse, 9, ITEM_COMMAND_USE, ITEM_COMMAND_DISABLE_THROW, ITEM_COMMAND_DISABLE_PUTOFF),
            (MethodIndex_StepWana, 9, ITEM_COMMAND_STEPTRAP, ITEM_COMMAND_DISABLE_THROW, ITEM_COMMAND_DISABLE_PUTOFF),
            (0, 12, ITEM_COMMAND_DISABLE_STAIR, ITEM_COMMAND_DISABLE_THROW, ITEM_COMMAND_DISABLE_PUTOFF),
        ];
        foreach (var (allowed, useMode, use, thrown, put) in cases)
        {
            GameData.Instance.itemData_.itemMethod[0] = allowed;
            GameData.Instance.itemData_.itemUseMode[0] = useMode;
            Main.itemList_.OpenMenu(DungeonItemList2Manager.DoreDare.None, keepsSelection: false);
            var buttons = Main.itemList_.Commands.Buttons;
            Assert.Equal([Words.Of(use), Words.Of(thrown), Words.Of(put)], buttons.Select(CaptionOf));
            Assert.Equal((allowed & (MethodIndex_ItemUse | MethodIndex_StepWana)) != 0, buttons[0].Interactable);
        }

        static string CaptionOf(AppButton button) => button.Object.Find("Text")!.Get<Label>()!.Text;
    }

    [Theory]
    [InlineData("POTION_HEAL_1", "いやしの薬")]
    [InlineData("FOOD_RICE_1", "FOOD")]
    public void The_bag_opens_where_the_thing_lies_that_a_lesson_speaks_of(string code, string topic)
    {
        var meant = Carry(code);
        while (Play.Run.Bag.Items.Count < Play.Run.Bag.Size) Carry("SCROLL_MAP");
        for (int tap = 0; tap < 2; tap++) Main.itemList_.OnFilterButton();
        Main.maskManager_!.SetMask($"Button(UIFooter/ManualButtons/Item),Bag({topic})");
        OpenBag();
        Assert.True(Main.itemList_.Object.Find($"ItemThumbnail:{meant.Id}")?.ActiveInTree);
        Assert.Equal(meant.Type.Name, Main.itemList_.Explain.NameText.Text);
        // The item must still be visible after another member has taken the lead.
        Tap("PanelTopStatus/Status/Plates/Plate1/Button");
        FramesUntil(() => Play.Run.Party.Leader.Id == 2 && !Main.itemList_.Panel.IsMoving);
        Frames(10);
        Assert.True(Main.itemList_.Object.Find($"ItemThumbnail:{meant.Id}")?.ActiveInTree);
    }

    [Fact]
    public void A_finger_that_stops_the_list_chooses_nothing_and_the_next_one_does()
    {
        while (Play.Run.Bag.Items.Count < Play.Run.Bag.Size - 2) Carry("SCROLL_MAP");
        string row = $"ItemDialog/Card/List/Content/ItemThumbnail:{Carry("POTION_HEAL_1").Id}";
        Carry("SCROLL_MAP");
        OpenBag();
        var list = Main.itemList_;
        string before = list.Explain.NameText.Text;
        foreach (bool rolls in new[] { true, false })
        {
            if (rolls) list.List.ScrollView.Velocity = new(0, 200);
            Tap(row);
            Assert.Equal(rolls, list.Explain.NameText.Text == before);
        }
    }

    [Fact]
    public void The_back_key_closes_the_map_of_the_whole_floor()
    {
        var map = AutoMap.Instance.Object.Get<AutoMapScaler>()!;
        map.SetScaleNoSilent(3);
        Assert.True(map.IsFullMapMode);
        Hand.PressBack();
        FramesUntil(() => !map.IsFullMapMode);
    }

    [Fact]
    public void Whoever_taps_twice_in_a_hurry_uses_one_thing_and_calls_off_nothing()
    {
        Carry("FOOD_RICE_1");
        Carry("SCROLL_MAP");
        OpenBag();
        for (int tap = 0; tap < 3; tap++) Tap("ItemDialog/Card/Commands/Use");
        FramesUntil(() => !EntryPoints.Core.RunScreen.Director.IsBusy && !Main.itemList_.Object.Active);
        Assert.Single(Play.Run.Bag.Items);
        Assert.Null(Play.OpenMenu);
        // The taps must not send the party to the place where the button was.
        Assert.Null(Play.CurrentWalk);
    }

    [Fact]
    public void Nobody_answers_a_question_that_has_only_begun_to_come_up()
    {
        Play.Run.Party.Leader.Hurt(5, null);
        Carry("POTION_HEAL_1");
        OpenBag();
        for (int tap = 0; !Main.IsDareni && tap < 20; tap++) Tap("ItemDialog/Card/Commands/Use");
        Tap("ItemDialog/Card/Commands/Use");
        Frames(30);
        Assert.Equal((true, Ask.Friend), (Main.IsDareni, Play.Run.Question?.Ask));
        Tap("ItemDialog/Card/Commands/Use");
        FramesUntil(() => Play.Run.Bag.Items.Count == 0);
    }

    [Fact]
    public void One_page_of_the_help_opens_at_a_time()
    {
        Main.SetHelpScript("HELP_WALK");
        Main.SetHelpScript("HELP_WALK");
        FramesUntil(() => Dialogs.Any());
        Frames(20);
        Hand.PressBack();
        Frames(60);
        Assert.Empty(Dialogs);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_way_to_the_title_waits_for_no_answer(bool isOver)
    {
        if (isOver) Play.Do(new(Act.GiveUp));
        else Main.SetHelpScript("HELP_WALK");
        FramesUntil(() => isOver ? Scenes.FindComponent<DungeonResultManager>() != null : Dialogs.Any());
        Frames(30);
        GameSceneManager.Instance.RestartApplication(false);
        FramesUntil(() => BootstrapBase.Instance != null);
    }

    [Fact]
    public void The_switch_for_the_grid_follows_the_settings()
    {
        GameConfig.Open(GameConfig.Mode.MODE_GAME, null);
        Frames(3);
        GameOption.Instance.DungeonGrid = 1 - GameOption.Instance.DungeonGrid;
        Scenes.FindComponent<GameConfig>()!.Close(0);
        Frames(3);
        Assert.Equal(GameOption.Instance.DungeonGrid != 0, Main.textGridDisp_.Parent!.Part("ImageOn").Active);
    }

    [Fact]
    public void Tied_hands_still_open_the_menu()
    {
        Play.Run.Actor.AddStatus(GameTables.Shared.Statuses["tied"]);
        Frames(20);
        Tap("UIHeader/Button(Menu)");
        FramesUntil(() => Main.menuPanel_.Active);
        Frames(20);
        Assert.Null(Scenes.FindComponent<GameConfig>());
    }

    [Fact]
    public void From_the_partys_settings_one_comes_back_to_where_one_was()
    {
        Main.OnLongTapPresetButton();
        FramesUntil(() => Scenes.FindComponent<GameConfig>() != null);
        Scenes.FindComponent<GameConfig>()!.Close(0);
        FramesUntil(() => Play.OpenMenu == null);
        Assert.False(Main.menuPanel_.Active);
    }

    [Fact]
    public void The_buttons_stay_away_from_the_bag_when_automatic_play_stops()
    {
        OpenBag();
        Main.DisableAutoLock(silent: true);
        Frames(40);
        Assert.Equal(0, Main.manualButtons.Scale.X);
    }

    [Fact]
    public void What_fits_nobody_can_only_be_called_off()
    {
        Play.Run.Party.Leader.Hurt(5, null);
        var potion = Carry("POTION_HEAL_1");
        OpenBag();
        Tap("ItemDialog/Card/Commands/Use");
        FramesUntil(() => Main is { IsDareni: true, itemList_.Panel.IsMoving: false });
        Array.Clear(Main.ParamDareni.selectFlag);
        Main.itemList_.OpenMenu(DungeonItemList2Manager.DoreDare.Dareni, keepsSelection: false);
        Tap("ItemDialog/Card/Commands/Use");
        Tap("PanelTopStatus/Status/Plates/Plate1/Button");
        Assert.NotNull(Play.Run.Question);
        Hand.PressBack();
        FramesUntil(() => Play.Run.Question == null);
        Assert.Equal(potion, Assert.Single(Play.Run.Bag.Items));
    }

    [Fact]
    public void Whoever_picks_nothing_for_a_scroll_has_it_in_hand_again()
    {
        var scroll = Carry("SCROLL_PURIFY");
        Play.Run.Guises.Identify(Play.Run, scroll.Type);
        Carry("FOOD_RICE_1").IsTainted = true;
        OpenBag();
        Main.itemList_.OnItemThumbnailClick(Main.itemList_.Object.Find($"ItemThumbnail:{scroll.Id}")!);
        Tap("ItemDialog/Card/Commands/Use");
        FramesUntil(() => Main is { IsDoreo: true, itemList_.Panel.IsMoving: false });
        Tap("ItemDialog/Card/Commands/Button(Back)");
        FramesUntil(() => Main is { IsDoreo: false, isOpenItemMenu_: true });
        Assert.Equal(scroll.Type.Name, Main.itemList_.Explain.NameText.Text);
    }

    [Fact]
    public void Whoever_taps_the_own_feet_sees_what_lies_there_whatever_was_spoken_of()
    {
        var run = Play.Run;
        var potion = Carry("POTION_HEAL_1");
        var thing = run.NewItem(GameTables.Shared.Items["FOOD_RICE_1"]);
        run.Place(thing, run.Party.Leader.At);
        thing.IsSeen = true;
        Main.itemList_.LessonItem = potion.Type.Name;
        Play.Controls.Tap(run.Party.Leader.At);
        FramesUntil(() => Main.isOpenItemMenu_);
        Assert.Equal(thing.Type.Name, Main.itemList_.Explain.NameText.Text);
    }

    [Fact]
    public void The_sign_of_a_button_that_is_held_in_vain_gives_way_to_the_bag()
    {
        Main.SetRingMode(true);
        Hand.Press(Hand.MiddleOf(Find("UIFooter/RingController")) + new Vector2(0, 70));
        Frames(4);
        Play.Halt();
        FramesUntil(GameData.Instance.IsNeedShowTapDisabled);
        Hand.Press(Hand.MiddleOf(Find("UIFooter/ManualButtons/Item/Button")), 1);
        Frames(3);
        Hand.Lift(1);
        FramesUntil(() => Main.isOpenItemMenu_);
        Assert.False(GameData.Instance.IsNeedShowTapDisabled());
    }

    [Fact]
    public void Whoever_picks_nobody_for_a_skill_is_at_that_skill_again()
    {
        Member[] party = [new(1, GameTables.Shared.Species["rivet"], 20)];
        EntryPoints.Core.Runs.Begin(new(0), Run.Begin(GameTables.Shared, new(GameTables.Shared.Dungeons["D11001"], 3) { Party = party }));
        EntryPoints.Core.RunScreen.Open();
        FramesUntil(() => !EntryPoints.Core.RunScreen.Director.IsBusy);
        Tap("UIFooter/ManualButtons/Skill/Button");
        FramesUntil(() => Main is { isOpenSkillMenu_: true, skillDialog_.Panel.IsMoving: false });
        Main.selectCurrentSkill(2);
        var skill = Main.skillDialog_.Selected;
        Tap("SkillDialog/Card/Commands/Button(Shot)");
        FramesUntil(() => Main is { IsDareni: true, isOpenSkillMenu_: true, skillDialog_.Panel.IsMoving: false });
        Tap("SkillDialog/Card/Commands/Button(Back)");
        FramesUntil(() => Main is { IsDareni: false, isOpenSkillMenu_: true });
        Assert.Equal(skill, Main.skillDialog_.Selected);
    }
}
