using Quorlane.Client.Hub;
using Node = Quorlane.Records.xd.ClassLevel.DataInfo;

namespace Quorlane.Client.Characters;

/// <summary>The base class of screens that show one class and its skill tree.</summary>
public abstract class ClassFrame : FrameBase
{
    /// <summary>Pass this instead of bit flags to methods that take learnt nodes, to use the nodes that the player has learnt.</summary>
    internal const uint NodesLearntByPlayer = 0;

    protected dg.xclass.Index classIndex_;
    /// <summary>All nodes of the skill tree, in the order in which the player learns them.</summary>
    protected List<Node> steps = [];

    public Image ClassIcon { get; set; } = null!;
    public Label ClassNameText { get; set; } = null!;
    public Label RankAllText { get; set; } = null!;

    protected static GameData Data => GameData.Instance;

    /// <summary>The next step of the skill tree, which the player has not learnt yet; null if he has learnt all steps.</summary>
    protected Node? NextStep => steps.Find(node => !Data.IsRememberClassSkill(node, NodesLearntByPlayer));

    protected abstract MESSAGE_MD_COMMON Caption { get; }
    protected abstract void Redraw();

    /// <summary>Returns the class for which the screen was opened.</summary>
    /// <returns>NONE if there is no such class.</returns>
    internal static dg.xclass.Index ClassOf(FrameOption opt)
    {
        string name = opt.GetStringParam("classIndex", opt.GetStringParam("ClassIndex", ""));
        bool isClass = Enum.TryParse(name, out dg.xclass.Index index) && Data.GetDefinedClassIndexList().Contains(index);
        return isClass ? index : dg.xclass.Index.NONE;
    }

    protected override bool IsThere(FrameOption opt) => ClassOf(opt) != dg.xclass.Index.NONE;

    public override void OnStartFrame(FrameOption opt)
    {
        opt.Caption = new XString.ID(Caption).Get();
        opt.InfoButtonEntry = "talkhelp_strength_class";
        opt.Background = FrameBackgroundType.Character;
        opt.Particle = FrameParticleType.Fire;
        classIndex_ = ClassOf(opt);
        ClassIcon.Sprite = IconManager.GetClassIcon(classIndex_);
        ClassNameText.Text = Data.GetClassName(classIndex_);
        ReadSteps();
        Redraw();
    }

    protected void ReadSteps()
    {
        steps = [.. Data.GetClassLevelDataInfoList(classIndex_).OrderBy(node => node.GetBitIndex())];
        ShowRank();
    }

    /// <summary>Shows the rank of the class, which is the number of its learnt steps.</summary>
    protected void ShowRank() => RankAllText.Text = $"{Data.GetClassRankAll(classIndex_, NodesLearntByPlayer)}";
}
