namespace Quorlane.GameCore.Data;

static class PlayerLevels
{
    public static dg.user.level.DataInfo At(int experience) => MasterTables.Shared.Rows<dg.user.level.DataInfo>()
        .Last(level => level.Experience <= experience && level.Experience < Const.GameData.UserExperienceMax);
}
