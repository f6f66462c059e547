using Quorlane.Client.Ui.Lists;
using Quorlane.Client.Ui.Thumbnails;
using static Quorlane.Client.Ui.Thumbnails.CharacterThumbnail;

namespace Quorlane.Client.Characters;

/// <summary>The part of a dialog that shows which valuable characters the player is about to give away.</summary>
public sealed class DialogSellCharacterConf : DialogContent<DialogSellCharacterConf.Param>
{
    /// <param name="Learner">The character that is strengthened by using up the listed ones; null if the listed characters are sold.</param>
    public sealed record Param(IReadOnlyList<int> UniqueIds, PartyStatus? Learner = null);

    readonly List<CharacterThumbnail> thumbnailList_ = [];

    public SceneObject Content { get; set; } = null!;
    public PoolBehaviour SellItemPool { get; set; } = null!;

    protected override void Fill(Param param)
    {
        var validIds = param.UniqueIds.Where(id => id > 0);
        foreach (int id in validIds)
        {
            var character = new PartyStatus();
            character.readStatusByUniqueId(id, PartyStatus.EXTRACT_TYPE.DETAIL);
            bool isValuable = CharcterSelect.IsCharCheckInspection(character);
            // Only show the valuable characters. The learner is the character that they strengthen; null if they are sold.
            if (isValuable) Add(character, param.Learner);
        }
    }

    /// <summary>Shows or hides the names on the icons.</summary>
    public void ChengeName()
    {
        foreach (var icon in thumbnailList_)
        {
            icon.ShowOnName = !icon.ShowOnName;
            icon.Redraw();
        }
    }

    /// <param name="learner">The character that is strengthened by using up the listed ones; null if the listed characters are sold.</param>
    void Add(PartyStatus character, PartyStatus? learner)
    {
        bool isSale = learner == null;
        var icon = SellItemPool.Create(Content, true).Part<CharacterThumbnail>("CharacterThumbnail");
        // Hide the lock in the details that a tap opens. If the player locked the character now, it could not be given away.
        icon.ShowDetaiModelLockMark = false;
        // Mark characters that raise the rank of the learner. In a sale, there is no learner.
        icon.OverlayState = isSale ? OverlayStateType.None : RankSignOf(character, learner!);
        icon.PartyStatus = character;
        thumbnailList_.Add(icon);
    }
}
