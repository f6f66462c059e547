namespace Quorlane.Records;

public static partial class Const
{
    /// <summary>The player's options. The game core saves them by these numbers, so no number may change.</summary>
    public enum GameOptionIndex
    {
        FavoriteCharacter, FavoriteItem, FavoriteCrystalCount,
        PartyAI_UseEtcItem, PartyAI_UseHealHPItem, PartyAI_UseHealSPItem, PartyAI_UseReviveItem, PartyAI_UseFoodItem, PartyAI_UseStatusItem,
        AutoWalkStairYesnoFlag, InputMode, GridViewMode, MoveSpeed,

        /// <summary>The camera. The low 4 bits are the zoom, and the bits above are the side from which the camera looks.</summary>
        CameraZoomSave,
        AutoWalkMonsterFlag, AutoWalkItemFlag, AutoWalkStairFlag,
        PartyAI_UseAttackSkill, PartyAI_UseHealSkill, PartyAI_UseEtcSkill,
        AutoWalkCancelFlag, TouchOffWalkWaitMode, AutoWalkStairResetFlag, AutoWalkNeedMaterialGroup,
        SukettoAI_UseAttackSkill, SukettoAI_UseHealSkill, SukettoAI_UseEtcSkill,
        SkillCutsceneViewMode, AttackHarabeamViewFlag = 29, AutopilotDashFlag, DungeonLogFlag = 58, DungeonLogLimit,
    }

    /// <summary>The side from which the camera follows the party when it is close.</summary>
    public enum NearCameraDirection { Left, Center, Right }
}
