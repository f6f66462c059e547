/*
 * Declares the calls with which other code reports that characters or items were improved,
 * crafted, sold or broken up, or that a party changed. The bodies are empty, so a call writes
 * nothing, keeps nothing and depends on no earlier call. Amounts such as beforeKozeni come in as
 * arguments because reading them after the change would give the new amount.
 */
using Quorlane.Client.Characters;
using Quorlane.Client.Items;

namespace Quorlane.Client.PlayerData;

// How characters and items change. What the player had before is told by whoever calls.
public sealed partial class UiaData
{
    /// <summary>
    /// Both states have the same type, so the compiler does not notice when a caller swaps them.
    /// </summary>
    [Pending] public void SendLogCharacterRarityUp(PartyStatus beforeStatus, PartyStatus afterStatus, IReadOnlyList<uint> useCharaIds, IReadOnlyList<int> useCharaLevels, int beforeKozeni) { }
    [Pending] public void SendLogCharacterGrow(PartyStatus status, KorvoSynthPartyParameter param, KorvoSynthPartyResult result, IReadOnlyList<uint> materialIndex, int beforeKozeni) { }
    [Pending] public void SendLogCreateCharacterAwake(KorvoPartyAwakeResult awakeResult, int beforeKozeni) { }
    /// <summary>Only parties of three are written down.</summary>
    [Pending] public void SendLogDeckChange(int deckId, IReadOnlyList<PartyStatus> beforePartyList, IReadOnlyList<PartyStatus> afterPartyList) { }
    [Pending] public void SendLogCharacterSell(IReadOnlyList<PartyStatus> partyList, IReadOnlyList<int> charaXIDs, int beforeKozeni) { }

    [Pending] public void SendLogItemCraft(xd.SynthItemRecipe.DataInfo recipe, int beforeKozeni, int beforeGarakuta) { }
    [Pending] public void SendLogItemGrow(KorvoItemEnhanceLevelResult excuteResult, dg.item.Index itemId, int beforeKozeni, int beforeGarakuta) { }
    /// <summary>
    /// Differs from the overload above only in the type of the result, so the result that the
    /// caller holds decides which one is called.
    /// </summary>
    [Pending] public void SendLogItemGrow(KorvoItemEnhanceLevelExResult excuteResult, dg.item.Index itemId, int beforeKozeni, int beforeGarakuta) { }
    [Pending] public void SendLogItemLimitBreak(KorvoItemEnhanceMaxLevelResult excuteResult, dg.item.Index itemId, int beforeKozeni, int beforeGarakuta) { }
    /// <param name="itemIndex">What the item was before.</param>
    [Pending] public void SendLogAwakeItem(dg.item.Index itemIndex, uint xid, KorvoItemEnhanceAwakeResult skillLevelParam, int beforeKozeni, int beforeGarakuta) { }
    [Pending] public void SendLogItemDisassembly(IReadOnlyList<Item> itemList, IReadOnlyList<KorvoItemBreakResult> breakList, int beforeGarakuta) { }
    [Pending] public void SendLogItemSell(IReadOnlyList<Item> sellItemList, IReadOnlyList<KorvoItemBreakResult> sellResultList, int beforeKozeni) { }
    /// <summary>
    /// The resource that was used comes first, and then the one that came out.
    /// </summary>
    [Pending] public void SendLogResourceUnion(uint useResourceId, int useResourceNum, uint resultResourceId, int resultResourceNum) { }
}
