namespace Quorlane.GameCore.Runs;

/// <summary>Tells what changed on the display in the smallest records that do.</summary>
static class PanelParts
{
    /// <param name="time">When it is told, for the client to know the latest.</param>
    public static IEnumerable<IKorvo> Between(KorvoMainPanelViewData before, KorvoMainPanelViewData after, int time)
    {
        // The part for the floor leaves the last floor out.
        if (before.dungeon != after.dungeon || before.maxfloor != after.maxfloor) return [after];
        var parts = new List<IKorvo>();
        Compare(new KorvoMainPanelViewDataPartGlobal { sendTime = time });
        for (byte place = 0; place < KorvoMainPanelViewData.MP; place++)
        {
            var (old, now) = (Member(before, place, time), Member(after, place, time));
            old.leaderMode = now.leaderMode;
            if (Same(old, now)) continue;
            // The client leaves the skill mark out of the small part.
            (old.hp, old.belly, old.sp, old.pinchFlag) = (now.hp, now.belly, now.sp, now.pinchFlag);
            parts.Add(Same(old, now) ? Left(after, place, time) : now);
        }
        Compare(new KorvoMainPanelViewDataPartLeader());
        Compare(new KorvoMainPanelViewDataPartMode { sendTime = time });
        Compare(new KorvoMainPanelViewDataPartVellin { sendTime = time });
        Compare(new KorvoMainPanelViewDataPartTurnPanel { sendTime = time });
        Compare(new KorvoMainPanelViewDataPartDisableFlag { sendTime = time });
        Compare(new KorvoMainPanelViewDataPartCoord { sendTime = time });
        return parts;

        void Compare<T>(T part) where T : class, IKorvo
        {
            uint[] old = Words(ICopiesTo<T>.Copy(before, part));
            if (!old.AsSpan().SequenceEqual(Words(ICopiesTo<T>.Copy(after, part)))) parts.Add(part);
        }
    }

    /// <summary>What often changes about a member.</summary>
    public static KorvoMainPanelViewDataPartKeySmall Left(KorvoMainPanelViewData view, byte place, int time) =>
        Member(view, place, time).CopyTo(new KorvoMainPanelViewDataPartKeySmall());

    static KorvoMainPanelViewDataPartKeyAll Member(KorvoMainPanelViewData view, byte place, int time) =>
        view.CopyTo(new KorvoMainPanelViewDataPartKeyAll { sendTime = time, sendkey = place }, place);

    public static bool Same(IKorvo one, IKorvo other) => Words(one).AsSpan().SequenceEqual(Words(other));

    static uint[] Words(IKorvo record)
    {
        var words = new uint[200];
        return words[..record.ExportToKorvoV8Stream(words, 0)];
    }
}
