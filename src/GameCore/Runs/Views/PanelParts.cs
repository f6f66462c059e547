namespace Quorlane.GameCore.Runs;

/// <summary>Finds out which parts of the main panel have changed, so that only these parts are sent to the client.</summary>
static class PanelParts
{
    /// <summary>Returns the smallest records that tell the client how the main panel has changed.</summary>
    /// <param name="time">A number that grows with each change. The client uses it to ignore records that are out of date.</param>
    public static IEnumerable<IKorvo> FindChanges(KorvoMainPanelViewData before, KorvoMainPanelViewData after, int time)
    {
        // If the dungeon has changed, send the whole record. Only that record contains the number of floors.
        if (before.dungeon != after.dungeon || before.maxfloor != after.maxfloor) return [after];
        var changes = new List<IKorvo>();
        AddIfChanged(() => new KorvoMainPanelViewDataPartGlobal { sendTime = time });
        // MP is the number of places in the party.
        for (byte place = 0; place < KorvoMainPanelViewData.MP; place++)
            if (FindChangeOfMember(before, after, place, time) is { } change) changes.Add(change);
        AddIfChanged(() => new KorvoMainPanelViewDataPartLeader());
        AddIfChanged(() => new KorvoMainPanelViewDataPartMode { sendTime = time });
        // "Vellin" is money.
        AddIfChanged(() => new KorvoMainPanelViewDataPartVellin { sendTime = time });
        AddIfChanged(() => new KorvoMainPanelViewDataPartTurnPanel { sendTime = time });
        AddIfChanged(() => new KorvoMainPanelViewDataPartDisableFlag { sendTime = time });
        AddIfChanged(() => new KorvoMainPanelViewDataPartCoord { sendTime = time });
        return changes;

        // Adds a record for one part of the panel if this part has changed.
        void AddIfChanged<T>(Func<T> createRecord) where T : class, IKorvo
        {
            var old = FillFromPanel(createRecord(), before);
            var now = FillFromPanel(createRecord(), after);
            if (!AreEqual(old, now)) changes.Add(now);
        }

        // Copies those fields of the panel that the record has, too.
        static T FillFromPanel<T>(T record, KorvoMainPanelViewData panel) => ICopiesTo<T>.Copy(from: panel, to: record);
    }

    /// <summary>Returns the record with the new values of a member; null if they have not changed.</summary>
    static IKorvo? FindChangeOfMember(KorvoMainPanelViewData before, KorvoMainPanelViewData after, byte place, int time)
    {
        var old = FullRecordOf(before, place, time);
        var now = FullRecordOf(after, place, time);
        // Make leaderMode equal, so that a change of it does not count. It is sent in another record: KorvoMainPanelViewDataPartLeader.
        old.leaderMode = now.leaderMode;
        if (AreEqual(old, now)) return null;
        // A smaller record has these four values, too. Make them equal, so that the full record is only sent if something else has changed.
        old.hp = now.hp;
        old.belly = now.belly;
        old.sp = now.sp;
        old.pinchFlag = now.pinchFlag;
        bool isSmallRecordEnough = AreEqual(old, now);
        return isSmallRecordEnough ? SmallRecordOf(after, place, time) : now;
    }

    /// <summary>Returns the small record of a member, which only has the values that change often.</summary>
    public static KorvoMainPanelViewDataPartKeySmall SmallRecordOf(KorvoMainPanelViewData view, byte place, int turn) =>
        FullRecordOf(view, place, turn).CopyTo(new KorvoMainPanelViewDataPartKeySmall());

    static KorvoMainPanelViewDataPartKeyAll FullRecordOf(KorvoMainPanelViewData view, byte place, int time) =>
        view.CopyTo(new KorvoMainPanelViewDataPartKeyAll { sendTime = time, sendkey = place }, place);

    public static bool AreEqual(IKorvo one, IKorvo other) => Words(one).AsSpan().SequenceEqual(Words(other));

    static uint[] Words(IKorvo record)
    {
        var words = new uint[200];
        return words[..record.ExportToKorvoV8Stream(words, 0)];
    }
}
