namespace Quorlane.Workbench;

/// <summary>Locks a developer's build until the correct code of six digits is entered.</summary>
public sealed class LockLaunch : Component
{
    const float AnimationSeconds = 0.5f, ShakeWidth = 10;
    const int CodeLength = 6;

    string enteredCode = "";
    bool isPadEnabled = true;

    public Label InputText { get; set; } = null!;

    /// <summary>The keys for the digits. They shake after a wrong code, and disappear after the correct code.</summary>
    public SceneObject Pad { get; set; } = null!;

    public void OnNumberButton(int no)
    {
        if (!isPadEnabled) return;
        enteredCode += no;
        if (enteredCode.Length == CodeLength) CheckCode();
        updateInputText();
    }

    protected override void OnCreate()
    {
        if (DeveloperSettings.AccessCode.Length != CodeLength) Log.Error("This build is locked, but its settings have no AccessCode of six digits, so it cannot be unlocked.");
        updateInputText();
    }

    void CheckCode()
    {
        isPadEnabled = false;
        bool isRight = enteredCode == DeveloperSettings.AccessCode;
        if (isRight) Pad.ScaleTo(new System.Numerics.Vector3(1, 0, 0), AnimationSeconds);
        else Pad.Shake(ShakeWidth, 0, AnimationSeconds);
        PromiseFactory.StartDelay(AnimationSeconds).Done(isRight ? unlock : reset);
    }

    void reset()
    {
        enteredCode = "";
        isPadEnabled = true;
        updateInputText();
    }

    static void unlock() => Scenes.Load("Bootstrap");

    void updateInputText() => InputText.Text = new string('*', enteredCode.Length).PadRight(CodeLength, '-');
}
