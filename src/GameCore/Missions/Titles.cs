using Quorlane.GameCore.Data;
using static Quorlane.Records.Const;
using Title = Quorlane.Records.xd.XTitle.DataInfo;

namespace Quorlane.GameCore.Missions;

/// <summary>Adds titles to the player's data. Of a group of titles, the player only has the highest one.</summary>
static class Titles
{
    static MasterTables Tables => MasterTables.Shared;

    public static string CodeOf(Title title) => Tables.Of<Title>().CodeOf(title.index)!;
    static Title? Find(string code) => Tables.Of<Title>().KeyOf(code) is { } key ? Tables.Row<Title>(key) : null;

    /// <summary>Returns the reason why the player cannot get a title; NoError if there is none.</summary>
    public static ResultCode Check(PlayerPurse purse, string code)
    {
        if (Find(code) is not { } title) return ResultCode.AddXTitleError_InvalidIndex;
        bool hasHigherTitle = OwnedTitlesInGroupOf(title, purse).Any(other => other.GetLevel() > title.GetLevel());
        return hasHigherTitle ? ResultCode.AddXTitleError_LowLevel : ResultCode.NoError;
    }

    /// <summary>Gives a title to the player, unless he has a higher one. It replaces all lower titles of its group.</summary>
    public static void Earn(PlayerPurse purse, string code)
    {
        if (Check(purse, code) != ResultCode.NoError) return;
        string[] lowerTitles = [.. OwnedTitlesInGroupOf(Find(code)!, purse).Select(CodeOf)];
        if (lowerTitles.Contains(purse.Title)) purse.Title = code;
        purse.Titles.ExceptWith(lowerTitles);
        purse.Titles.Add(code);
    }

    /// <summary>Returns the other titles of the same group that the player has. Titles with group 0 belong to no group.</summary>
    static IEnumerable<Title> OwnedTitlesInGroupOf(Title title, PlayerPurse purse)
    {
        if (title.groupId == 0) return [];
        return Tables.Rows<Title>().Where(other => other != title && other.groupId == title.groupId && purse.Titles.Contains(CodeOf(other)));
    }
}
