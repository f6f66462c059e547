namespace Quorlane.Client.Characters.Widgets;

/// <summary>A row of stars. Those that a character has gained by awakening are the last ones, in a colour of their own.</summary>
public sealed class RarityUI : Component
{
    /// <summary>The stars from the first to the last.</summary>
    public Image[] rarityImgList_ { get; set; } = [];

    public static RarityUI? CreateUI(SceneObject parentObj, string uiName) => MenuTemplate.Replace<RarityUI>(parentObj, uiName);

    /// <summary>Changes only how many there are.</summary>
    public void SetRarity(int num)
    {
        for (int i = 0; i < rarityImgList_.Length; i++) rarityImgList_[i].Object.Active = i < num;
    }

    public void SetRarity(int num, int awakeNum)
    {
        if (num < awakeNum) return;
        SetRarity(num);
        for (int i = 0; i < rarityImgList_.Length; i++)
            rarityImgList_[i].Sprite = IconManager.GetUiICon(i < num - awakeNum ? "Ui_Icon_ItemIconStar_Normal" : "Ui_Icon_ItemIconStar_Awakening");
    }
}
