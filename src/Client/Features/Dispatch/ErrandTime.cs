namespace Quorlane.Client.Features.Dispatch;

/// <summary>Says how long a party will still be away, also while the player looks at it.</summary>
public sealed class ErrandTime : Component, IUpdate
{
    const int Nobody = -1;

    int party_ = Nobody, shownMinutes_;

    public void Show(int party)
    {
        party_ = party;
        Write(GroundDispatchUtil.GetRemainTime(party));
    }

    public void Update()
    {
        // Whoever is welcomed meanwhile is on no errand any more.
        if (party_ != Nobody && GroundDispatchUtil.IsAway(party_) && GroundDispatchUtil.GetRemainTime(party_) is var seconds && seconds / 60 != shownMinutes_) Write(seconds);
    }

    void Write(int seconds)
    {
        shownMinutes_ = seconds / 60;
        Get<Label>()!.Text = GroundDispatchUtil.CreateRemainTimeString(seconds);
    }
}
