namespace Quorlane.Client.Features.Dispatch;

/// <summary>A text that tells how long a party will be away on its errand. It updates itself each minute.</summary>
public sealed class ErrandTime : Component, IUpdate
{
    const int NoParty = -1;

    int party_ = NoParty, shownMinutes_;

    public void Show(int party)
    {
        party_ = party;
        Write(GroundDispatchUtil.GetRemainTime(party));
    }

    public void Update()
    {
        // A party that has come home has no remaining time, so the text needs no updates any more.
        if (party_ == NoParty || !GroundDispatchUtil.IsAway(party_)) return;
        int seconds = GroundDispatchUtil.GetRemainTime(party_);
        if (seconds / 60 != shownMinutes_) Write(seconds);
    }

    void Write(int seconds)
    {
        shownMinutes_ = seconds / 60;
        Get<Label>()!.Text = GroundDispatchUtil.CreateRemainTimeString(seconds);
    }
}
