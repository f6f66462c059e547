namespace Quorlane.GameCore.Runs;

/// <summary>Compares two states of the main panel, and returns the smallest records that tell the client what has changed.</summary>
static class PanelParts
{
    /// <param name="time">A number that grows with each change. The client uses it to ignore records that are out of date.</param>
    public static IEnumerable<IKorvo> Between(KorvoMainPanelViewData before, KorvoMainPanelViewData after, int time)
    {
        // For another dungeon, send the whole record, because no smaller one contains the number of floors.
        if (before.dungeon != after.dungeon || before.maxfloor != after.maxfloor) return [after];
        var parts = new List<IKorvo>();
        AddIfChanged(() => new KorvoMainPanelViewDataPartGlobal { sendTime = time });
        for (byte place = 0; place < KorvoMainPanelViewData.MP; place++)
        {
            var old = FullRecordOf(before, place, time);
            var now = FullRecordOf(after, place, time);
            // Ignore who can lead, because that is sent in a record of its own.
            old.leaderMode = now.leaderMode;
            if (AreEqual(old, now)) continue;
            // Compare again without the values that change often. If nothing else differs, it is enough to send the small record with these values.
            old.hp = now.hp;
            old.belly = now.belly;
            old.sp = now.sp;
            old.pinchFlag = now.pinchFlag;
            parts.Add(AreEqual(old, now) ? SmallRecordOf(after, place, time) : now);
        }
        AddIfChanged(() => new KorvoMainPanelViewDataPartLeader());
        AddIfChanged(() => new KorvoMainPanelViewDataPartMode { sendTime = time });
        AddIfChanged(() => new KorvoMainPanelViewDataPartVellin { sendTime = time });
        AddIfChanged(() => new KorvoMainPanelViewDataPartTurnPanel { sendTime = time });
        AddIfChanged(() => new KorvoMainPanelViewDataPartDisableFlag { sendTime = time });
        AddIfChanged(() => new KorvoMainPanelViewDataPartCoord { sendTime = time });
        return parts;

        // Adds a part of the panel if its content differs between the two states.
        void AddIfChanged<T>(Func<T> create) where T : class, IKorvo
        {
            var old = ICopiesTo<T>.Copy(before, create());
            var now = ICopiesTo<T>.Copy(after, create());
            if (!AreEqual(old, now)) parts.Add(now);
        }
    }

    /// <summary>Returns the small record of a member, which only has the values that change often.</summary>
    public static KorvoMainPanelViewDataPartKeySmall SmallRecordOf(KorvoMainPanelViewData view, byte place, int time) =>
        FullRecordOf(view, place, time).CopyTo(new KorvoMainPanelViewDataPartKeySmall());

    static KorvoMainPanelViewDataPartKeyAll FullRecordOf(KorvoMainPanelViewData view, byte place, int time) =>
        view.CopyTo(new KorvoMainPanelViewDataPartKeyAll { sendTime = time, sendkey = place }, place);

    public static bool AreEqual(IKorvo one, IKorvo other) => Words(one).AsSpan().SequenceEqual(Words(other));

    static uint[] Words(IKorvo record)
    {
        var words = new uint[200];
        return words[..record.ExportToKorvoV8Stream(words, 0)];
    }
}
