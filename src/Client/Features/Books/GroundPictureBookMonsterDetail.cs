using Quorlane.Client.Graphics;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Books;

/// <summary>The dialog about a monster. The more the player has had to do with the monster, the more it shows.</summary>
public sealed class GroundPictureBookMonsterDetail : Modal
{
    public enum Mode { Unkwnon, Encount, Defeat, Complete, DetailBoss }

    public sealed class Option
    {
        public Option(Mode mode, dg.creature.DataInfo creature, string defeatCountText)
        {
            mode_ = mode;
            creature_ = creature;
            defeatCountText_ = defeatCountText;
        }

        /// <summary>Shows everything about a boss, even if the player has not met it yet.</summary>
        public Option(dg.creature.Index bossIndex) : this(Mode.DetailBoss, GameData.Instance.ReadCreatureDataInfo(bossIndex), "") { }

        public Mode mode_ { get; }
        public dg.creature.DataInfo creature_ { get; }
        public string defeatCountText_ { get; }

        /// <summary>Called when the player taps the left arrow, for the previous monster. Null hides the arrow.</summary>
        public Action<GroundPictureBookMonsterDetail, dg.creature.DataInfo>? OnClickLeftButton { get; init; }
        /// <summary>Called when the player taps the right arrow, for the next monster. Null hides the arrow.</summary>
        public Action<GroundPictureBookMonsterDetail, dg.creature.DataInfo>? OnClickRightButton { get; init; }
    }

    Option option_ = null!;

    public TempRenderImage MonsterImage { get; set; } = null!;
    public Label NumberText { get; set; } = null!;
    public Label NameText { get; set; } = null!;
    public Label InfoText { get; set; } = null!;
    public SceneObject Defeats { get; set; } = null!;
    public Label DefeatCountText { get; set; } = null!;
    public SceneObject CompleteMark { get; set; } = null!;

    /// <summary>The mascot, which is shown in the place of a monster that the player has not met yet.</summary>
    public SceneObject Divu { get; set; } = null!;
    public SceneObject[] Types { get; set; } = [];
    public SceneObject LeftButton { get; set; } = null!;
    public SceneObject RightButton { get; set; } = null!;

    public static Promise<ScreenLocker.ModalInfo> Open(Option option) =>
        Open<GroundPictureBookMonsterDetail>("menu/PictureBookMonsterDetail", detail => detail.Show(option));

    public void OnClickLeftButton() => option_.OnClickLeftButton?.Invoke(this, option_.creature_);
    public void OnClickRightButton() => option_.OnClickRightButton?.Invoke(this, option_.creature_);

    void Show(Option option)
    {
        option_ = option;
        ShowIntroduction(option.creature_, isMet: option.mode_ != Mode.Unkwnon);
        // Show the full entry in the modes after "Encount". These are for monsters that the player has beaten, and for the boss of a dungeon.
        ShowKnowledge(option, showsFullEntry: option.mode_ > Mode.Encount);
        LeftButton.Active = option.OnClickLeftButton != null;
        RightButton.Active = option.OnClickRightButton != null;
    }

    /// <summary>Shows the monster's figure and name. The mascot "Divu" takes the place of a monster that the player has not met.</summary>
    void ShowIntroduction(dg.creature.DataInfo creature, bool isMet)
    {
        MonsterImage.Object.Active = isMet;
        if (isMet) MonsterImage.CreatureIndex = creature.CreatureIndex;
        Divu.Active = !isMet;
        NumberText.Text = $"No.{creature.SortId[0]}";
        NameText.Text = isMet ? creature.Message : Words.Of(CATALOG_MONSTER_DETAIL__TEXT_UNKNOWN_NAME);
    }

    /// <summary>Shows what the player has learned by beating the monster.</summary>
    void ShowKnowledge(Option option, bool showsFullEntry)
    {
        var creature = option.creature_;
        // The text that explains a monster has the same index as the monster.
        var explanation = new XString.ID((MESSAGE_MD_DATABASE_CREATURE_BOOK_EXPLANATION)creature.Index);
        InfoText.Text = showsFullEntry ? explanation.GetString() : "";
        // DetailBoss shows a boss outside the picture book, without the number of the player's victories.
        Defeats.Active = showsFullEntry && option.mode_ != Mode.DetailBoss;
        DefeatCountText.Text = option.defeatCountText_;
        CompleteMark.Active = option.mode_ == Mode.Complete;
        // Show each type of the monster on a badge. TYPE_NONE hides the badge.
        foreach (var (i, badge) in Types.Index()) ShowType(badge, showsFullEntry ? (dg.creature.Type)creature.Type[i] : dg.creature.Type.TYPE_NONE);
    }

    internal static void ShowType(SceneObject badge, dg.creature.Type type)
    {
        badge.Active = type != dg.creature.Type.TYPE_NONE;
        if (!badge.Active) return;
        badge.Part<Image>("Sub").Sprite = IconManager.GetUiICon($"Ui_Icon_Monster_{type}");
        badge.Part<Label>("TypeName").Text = Words.Of(type switch
        {
            dg.creature.Type.TYPE_ZOMBIE => CATALOG_MONSTER_DETAIL__TEXT_TYPE_DEAD,
            dg.creature.Type.TYPE_MACHINE => CATALOG_MONSTER_DETAIL__TEXT_TYPE_MACHINE,
            dg.creature.Type.TYPE_PLANT => CATALOG_MONSTER_DETAIL__TEXT_TYPE_PLANT,
            dg.creature.Type.TYPE_INSECT => CATALOG_MONSTER_DETAIL__TEXT_TYPE_INSECT,
            dg.creature.Type.TYPE_DRAGON => CATALOG_MONSTER_DETAIL__TEXT_TYPE_DRAGON,
            dg.creature.Type.TYPE_PSI => CATALOG_MONSTER_DETAIL__TEXT_TYPE_PARANORMAL,
            _ => CATALOG_MONSTER_DETAIL__TEXT_TYPE_BEAST,
        });
    }
}
