namespace Quorlane.Client.Characters;

/// <summary>Lets a character learn from others, or only checks what it would learn.</summary>
static class Fusion
{
    /// <summary>A date that the request must contain. Its value does not matter, because the game core uses its own clock.</summary>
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
