namespace Quorlane.Client.Characters;

/// <summary>What somebody would learn, or learns, from others.</summary>
static class Fusion
{
    /// <summary>Any day will do: the game core goes by its own clock.</summary>
    const int SomeDay = 0x11040100;

    static GameData Data => GameData.Instance;

    public static KorvoSynthPartyParameter Wish(int learner, IReadOnlyList<int> teachers)
    {
        var wish = new KorvoSynthPartyParameter { sourceXID = (uint)learner, dateTime = SomeDay };
        foreach (var (place, teacher) in teachers.Take(wish.feedXID.Length).Index()) wish.feedXID[place] = (uint)teacher;
        return wish;
    }

    public static KorvoSynthPartyResult Check(int learner, IReadOnlyList<int> teachers)
    {
        Data.SetCharacterStrengtheningCheckSynthParty(Wish(learner, teachers));
        return Data.GetCharacterStrengtheningReadSynthPartyResult();
    }

    public static KorvoSynthPartyResult Execute(KorvoSynthPartyParameter wish)
    {
        Data.SetCharacterStrengtheningExecuteSynthParty(wish);
        return Data.GetCharacterStrengtheningReadSynthPartyResult();
    }

    public static PartyStatus After(KorvoSynthPartyResult result)
    {
        var after = new PartyStatus();
        after.readStatusByKorvoSynthPartyResult(result);
        return after;
    }
}
