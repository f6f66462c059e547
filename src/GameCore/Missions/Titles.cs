using Quorlane.GameCore.Data;
using static Quorlane.Records.Const;
using Title = Quorlane.Records.xd.XTitle.DataInfo;

namespace Quorlane.GameCore.Missions;

/// <summary>Adds titles to the player's data. Titles can form a group with several levels. Of each group, the player only has the highest one.</summary>
static class Titles
{
    static MasterTables Tables => MasterTables.Shared;

    public static string CodeOf(Title title) => Tables.Of<Title>().CodeOf(title.index)!;
    static Title? Find(string code) => Tables.Of<Title>().KeyOf(code) is { } key ? Tables.Row<Title>(key) : null;

    public static ResultCode Check(PlayerPurse purse, string code) => Find(code) is not { } title ? ResultCode.AddXTitleError_InvalidIndex
        : Rivals(purse, title).Any(other => other.GetLevel() > title.GetLevel()) ? ResultCode.AddXTitleError_LowLevel : ResultCode.NoError;

    /// <summary>
    /// Gives a title to the player, unless the player has a higher one of the same group. It replaces all lower titles of its group, also the one that the
    /// player uses now.
    /// </summary>
    public static void Earn(PlayerPurse purse, string code)
    {
        if (Check(purse, code) != ResultCode.NoError) return;
        string[] lower = [.. Rivals(purse, Find(code)!).Select(CodeOf)];
        if (lower.Contains(purse.Title)) purse.Title = code;
        purse.Titles.ExceptWith(lower);
        purse.Titles.Add(code);
    }

    static IEnumerable<Title> Rivals(PlayerPurse purse, Title title) => title.groupId == 0 ? []
        : Tables.Rows<Title>().Where(other => other != title && other.groupId == title.groupId && purse.Titles.Contains(CodeOf(other)));
}
