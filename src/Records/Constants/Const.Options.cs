namespace Quorlane.Records;

public static partial class Const
{
    /// <summary>The words in which the game core keeps the player's options, by their numbers: a new one takes a free number, and none changes.</summary>
    public enum GameOptionIndex
    {
        FavoriteCharacter, FavoriteItem, FavoriteCrystalCount,
        PartyAI_UseEtcItem, PartyAI_UseHealHPItem, PartyAI_UseHealSPItem, PartyAI_UseReviveItem, PartyAI_UseFoodItem, PartyAI_UseStatusItem,
        AutoWalkStairYesnoFlag, InputMode, GridViewMode, MoveSpeed,

        /// <summary>The zoom in the low 4 bits, above them the side that the camera looks from.</summary>
        CameraZoomSave,
        AutoWalkMonsterFlag, AutoWalkItemFlag, AutoWalkStairFlag,
        PartyAI_UseAttackSkill, PartyAI_UseHealSkill, PartyAI_UseEtcSkill,
        AutoWalkCancelFlag, TouchOffWalkWaitMode, AutoWalkStairResetFlag, AutoWalkNeedMaterialGroup,
        SukettoAI_UseAttackSkill, SukettoAI_UseHealSkill, SukettoAI_UseEtcSkill,
        SkillCutsceneViewMode, AttackHarabeamViewFlag = 29, AutopilotDashFlag, DungeonLogFlag = 58, DungeonLogLimit,
    }

    /// <summary>The side from which the close camera follows the party.</summary>
    public enum NearCameraDirection { Left, Center, Right }
}
