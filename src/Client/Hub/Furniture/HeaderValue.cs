namespace Quorlane.Client.Hub;

/// <summary>A row of the header panel that shows one number, such as the player's money.</summary>
public sealed class HeaderValue : HeaderRow
{
    int? shown;

    public Label MainText { get; set; } = null!;

    public override void Refresh()
    {
        int value = Read();
        if (value == shown) return;
        shown = value;
        MainText.Text = $"{value:#,0}";
    }

    int Read() => Item switch
    {
        HeaderItem.Gold => GameData.Instance.GetMoney(),
        HeaderItem.Vestrel => GameData.Instance.GetMagicStone(),
        HeaderItem.FriendPoint => GameData.Instance.GetUserLevelParameter().friendCount,
        HeaderItem.RestructurePoint => GameData.Instance.GetRestructurePoint(),
        HeaderItem.Garakuta => GameData.Instance.GetGarakutaPoint(),
        HeaderItem.UnlockKey => GameData.Instance.ReadUnlockKeyCount(),
        _ => 0,
    };
}
