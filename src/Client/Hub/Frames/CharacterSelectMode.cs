namespace Quorlane.Client.Hub;

/// <summary>What a list of the player's characters is opened for.</summary>
public enum CharacterSelectMode
{
    SelectTypeNormal, SelectTypePartyEdit, SelectTypeCharcterStrengtheningTarget, SelectTypeCharcterStrengtheningSet, SelectTypeCharcterOverLimitTarget,
    SelectTypeCharcterOverLimitSet, SelectTypeCharcterAwakeTarget, SelectTypeCharcterSale, SelectTypeSupportLevel, SelectTypeClassManagement,
    SelectTypeUserInfomation, SelectTypeScenarioDetail, SelectTypeMax,
}
