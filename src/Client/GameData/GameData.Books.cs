using System.Runtime.InteropServices;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client;

// The picture books of monsters and characters. The state of an entry is a word of flags.
public sealed partial class GameData
{
    /// <summary>The bits that say that the player has met or owned the creature.</summary>
    public const uint UNLOCK_MASK = 0x03000000;
    /// <summary>The bit that says that friends may use the character.</summary>
    public const uint USE_FRIEND_MASK = 0x20000000;
    /// <summary>The bit that marks the entry as new.</summary>
    public const uint NEW_BALLOON_MASK = 0x40000000;

    public dg.creature.Index[] ReadCreatureIndexList(int param) =>
        ReadIndexes<dg.creature.Index>(MsgV8.ReadCreatureIndexList, callSite: 1100000, Const.ArrayLimit.CreatureIndex, param);

    public uint[] ReadCreatureBookState(dg.creature.Index[] targets) => ReadBook(MsgV8.ReadCreatureBookState, callSite: 1100001, targets);
    public uint[] ReadPartyBookState(dg.creature.Index[] targets) => ReadBook(MsgV8.ReadPartyBookState, callSite: 1100003, targets);
    public void ClearCreatureBookNewIconFlag(dg.creature.Index index) => Send(MsgV8.ClearCreatureBookNewIconFlag, callSite: 1100002, (int)index);
    public void ClearPartyBookNewIconFlag(dg.creature.Index index) => Send(MsgV8.ClearPartyBookNewIconFlag, callSite: 1100004, (int)index);

    /// <summary>Returns whether the player has never owned this character. The game core then returns its id instead of a state.</summary>
    public bool IsNewPartyMember(uint creatureIndex) => ReadPartyBookState([(dg.creature.Index)creatureIndex])[0] == creatureIndex;

    public int UpdateBookState() => Send(MsgV8.UpdateBookState, callSite: 1100005, MultipleVSyncUpdateCheckForIGZOPanel.mode);

    static uint[] ReadBook(MsgV8 message, int callSite, dg.creature.Index[] targets)
    {
        // Send the indexes of the creatures. The game core replaces each index by the state of that creature's entry.
        uint[] words = MemoryMarshal.Cast<dg.creature.Index, uint>(targets).ToArray();
        Send(message, callSite, words);
        return words;
    }
}
