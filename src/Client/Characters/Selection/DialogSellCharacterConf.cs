using Quorlane.Client.Ui.Lists;
using Quorlane.Client.Ui.Thumbnails;
using static Quorlane.Client.Ui.Thumbnails.CharacterThumbnail;

namespace Quorlane.Client.Characters;

/// <summary>Shows which of the characters to part with are of value.</summary>
public sealed class DialogSellCharacterConf : DialogContent<DialogSellCharacterConf.Param>
{
    /// <param name="Target">Who grows by it, when the others are used for that.</param>
    public sealed record Param(IReadOnlyList<int> UniqueIds, PartyStatus? Target = null);

    readonly List<CharacterThumbnail> thumbnailList_ = [];

    public SceneObject Content { get; set; } = null!;
    public PoolBehaviour SellItemPool { get; set; } = null!;

    protected override void Fill(Param param)
    {
        foreach (int id in param.UniqueIds.Where(id => id > 0))
        {
            var who = new PartyStatus();
            who.readStatusByUniqueId(id, PartyStatus.EXTRACT_TYPE.DETAIL);
            if (CharcterSelect.IsCharCheckInspection(who)) Add(who, param.Target);
        }
    }

    /// <summary>Shows the names on the icons, or hides them.</summary>
    public void ChengeName()
    {
        foreach (var icon in thumbnailList_)
        {
            icon.ShowOnName = !icon.ShowOnName;
            icon.Redraw();
        }
    }

    void Add(PartyStatus who, PartyStatus? target)
    {
        var icon = SellItemPool.Create(Content, true).Part<CharacterThumbnail>("CharacterThumbnail");
        // Whoever is locked in the midst of the question would stay, and yet be said to have left.
        icon.ShowDetaiModelLockMark = false;
        icon.OverlayState = target == null ? OverlayStateType.None : RankSignOf(who, target);
        icon.PartyStatus = who;
        thumbnailList_.Add(icon);
    }
}
