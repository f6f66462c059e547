namespace Quorlane.Client.Characters.Widgets;

/// <summary>Shows a level and the highest level that can be reached.</summary>
public class LevelUI : Component
{
    public Label level_ { get; set; } = null!;
    public Label maxLevel_ { get; set; } = null!;

    public static LevelUI? CreateUI(SceneObject parentObj, string uiName) => MenuTemplate.Replace<LevelUI>(parentObj, uiName);

    public void SetLevels(int num, int maxNum)
    {
        SetLevel(num);
        SetMaxLevel(maxNum);
    }

    public virtual void SetLevel(int num) => level_.Text = $"{num}";
    public virtual void SetMaxLevel(int maxNum) => SetMaxLevel($"/{maxNum}");
    public void SetMaxLevel(string maxNumStr) => maxLevel_.Text = maxNumStr;
    public void SetLevelActive(bool isActive) => level_.Object.Active = isActive;
}

/// <summary>Shows a level, and the highest level before and after a limit break. The highest level is red until it is reached.</summary>
public sealed class LevelLimitUI : LevelUI
{
    int nowLevel = 1;

    public Label nextLevel { get; set; } = null!;
    public SceneObject arrow { get; set; } = null!;

    public static LevelLimitUI? CreateResultUI(SceneObject parentObj, string uiName) => MenuTemplate.Replace<LevelLimitUI>(parentObj, uiName);

    public override void SetLevel(int num)
    {
        nowLevel = num;
        base.SetLevel(num);
    }

    public override void SetMaxLevel(int maxNum)
    {
        SetMaxLevel($"{maxNum}");
        maxLevel_.Color = Theme.Color(nowLevel >= 2 && nowLevel < maxNum ? "bad" : "ink");
    }

    public void SetNextLevel(int nextNum) => nextLevel.Text = $"{nextNum}";

    /// <summary>Shows all levels. The present level is set first, because the colour of the highest level depends on it.</summary>
    public void SetResultLevels(int num, int maxNum, int nextNum)
    {
        SetLevels(num, maxNum);
        SetNextLevel(nextNum);
    }

    public void SetNextLevelActive(bool isActive)
    {
        arrow.Active = isActive;
        nextLevel.Object.Active = isActive;
    }
}

/// <summary>Shows the level of a character or an item before and after it has grown.</summary>
public sealed class LevelResultUI : LevelUI
{
    public Label nextLevel { get; set; } = null!;
    public SceneObject arrow { get; set; } = null!;

    public static LevelResultUI? CreateResultUI(SceneObject parentObj, string uiName) => MenuTemplate.Replace<LevelResultUI>(parentObj, uiName);

    public void SetNextLevel(int num, int nextNum) => nextLevel.Text = Coloured(num, nextNum);
    public void SetNextMaxLevel(int num, int nextMax) => SetMaxLevel("/" + Coloured(num, nextMax));

    /// <param name="nextMax">The highest level after the change; 0 if it does not change.</param>
    public void SetResultLevels(int num, int maxNum, int nextNum, int nextMax = 0)
    {
        SetLevels(num, maxNum);
        SetNextLevel(num, nextNum);
        if (nextMax > 0) SetNextMaxLevel(maxNum, nextMax);
    }

    public void SetNextLevelActive(bool isActive)
    {
        arrow.Active = isActive;
        nextLevel.Object.Active = isActive;
    }

    public void SetNextArrowActive(bool isActive) => arrow.Active = isActive;

    static string Coloured(int before, int after)
    {
        var color = GameData.COLOR_TYPE.NORMAL;
        if (after > before) color = GameData.COLOR_TYPE.UP;
        else if (after < before) color = GameData.COLOR_TYPE.DOWN;
        return GameData.Instance.GetNumberText(after, color);
    }
}
