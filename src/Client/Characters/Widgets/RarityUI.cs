namespace Quorlane.Client.Characters.Widgets;

/// <summary>Shows the rarity of a character as a row of stars. Those from limit breaks come last and have another colour.</summary>
public sealed class RarityUI : Component
{
    /// <summary>The stars from the first to the last.</summary>
    public Image[] rarityImgList_ { get; set; } = [];

    public static RarityUI? CreateUI(SceneObject parentObj, string uiName) => MenuTemplate.Replace<RarityUI>(parentObj, uiName);

    /// <summary>Changes only the number of stars, not their colours.</summary>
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
