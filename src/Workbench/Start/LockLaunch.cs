namespace Quorlane.Workbench;

/// <summary>Locks a developer's build until the correct code of six digits is entered.</summary>
public sealed class LockLaunch : Component
{
    const float CheckTime = 0.5f, ShakeWidth = 10;
    const int Length = 6;

    string check_text = "";
    bool available = true;

    public Label InputText { get; set; } = null!;

    /// <summary>The keys for the digits. They shake after a wrong code, and disappear after the correct code.</summary>
    public SceneObject Pad { get; set; } = null!;

    public void OnNumberButton(int no)
    {
        if (!available) return;
        check_text += no;
        if (check_text.Length == Length) Check();
        updateInputText();
    }

    protected override void OnCreate()
    {
        if (DeveloperSettings.AccessCode.Length != Length) Log.Error("This build is locked, but its settings have no AccessCode of six digits, so it cannot be unlocked.");
        updateInputText();
    }

    void Check()
    {
        available = false;
        bool isRight = check_text == DeveloperSettings.AccessCode;
        if (isRight) Pad.ScaleTo(new System.Numerics.Vector3(1, 0, 0), CheckTime);
        else Pad.Shake(ShakeWidth, 0, CheckTime);
        PromiseFactory.StartDelay(CheckTime).Done(isRight ? unlock : reset);
    }

    void reset()
    {
        check_text = "";
        available = true;
        updateInputText();
    }

    static void unlock() => Scenes.Load("Bootstrap");

    void updateInputText() => InputText.Text = new string('*', check_text.Length).PadRight(Length, '-');
}
