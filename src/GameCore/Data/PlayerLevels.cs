namespace Quorlane.GameCore.Data;

/// <summary>The levels of the player, which are not those of his characters.</summary>
static class PlayerLevels
{
    /// <summary>Returns the row of the level that a player with this much experience has.</summary>
    public static dg.user.level.DataInfo At(int experience) => MasterTables.Shared.Rows<dg.user.level.DataInfo>()
        .Last(level => level.Experience <= experience && level.Experience < Const.GameData.UserExperienceMax);
}
