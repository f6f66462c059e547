namespace Quorlane.Client.Characters;

/// <summary>Strengthens a character (the learner) by using up others (the teachers), or only forecasts the result.</summary>
static class Fusion
{
    /// <summary>A date that the request must contain. Its value does not matter, because the game core uses its own clock.</summary>
    const int IgnoredDate = 0x11040100;

    static GameData Data => GameData.Instance;

    public static KorvoSynthPartyParameter RequestFor(int learner, IReadOnlyList<int> teachers)
    {
        var request = new KorvoSynthPartyParameter { sourceXID = (uint)learner, dateTime = IgnoredDate };
        foreach (var (slot, teacher) in teachers.Take(request.feedXID.Length).Index()) request.feedXID[slot] = (uint)teacher;
        return request;
    }

    public static KorvoSynthPartyResult Check(int learner, IReadOnlyList<int> teachers)
    {
        Data.SetCharacterStrengtheningCheckSynthParty(RequestFor(learner, teachers));
        return Data.GetCharacterStrengtheningReadSynthPartyResult();
    }

    public static KorvoSynthPartyResult Execute(KorvoSynthPartyParameter request)
    {
        Data.SetCharacterStrengtheningExecuteSynthParty(request);
        return Data.GetCharacterStrengtheningReadSynthPartyResult();
    }

    public static PartyStatus After(KorvoSynthPartyResult result)
    {
        var after = new PartyStatus();
        after.readStatusByKorvoSynthPartyResult(result);
        return after;
    }
}
