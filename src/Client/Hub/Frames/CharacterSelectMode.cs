namespace Quorlane.Client.Hub;

/// <summary>The purposes for which the list of the player's characters can open.</summary>
public enum CharacterSelectMode
{
    SelectTypeNormal, SelectTypePartyEdit, SelectTypeCharcterStrengtheningTarget, SelectTypeCharcterStrengtheningSet, SelectTypeCharcterOverLimitTarget,
    SelectTypeCharcterOverLimitSet, SelectTypeCharcterAwakeTarget, SelectTypeCharcterSale, SelectTypeSupportLevel, SelectTypeClassManagement,
    SelectTypeUserInfomation, SelectTypeScenarioDetail, SelectTypeMax,
}
