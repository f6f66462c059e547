namespace Quorlane.Engine;

/// <summary>Lets the animator on the same object play the states Normal, Pressed and Disabled of its control.</summary>
public sealed class ControlMotion : Component
{
    Control? control;

    protected override void OnEnable()
    {
        control = Get<Control>();
        if (control == null) return;
        control.StateChanged += Show;
        // A control that appears is in its state already.
        Get<Animator>()?.Play(control.State.ToString(), 1);
    }

    protected override void OnDisable()
    {
        if (control != null) control.StateChanged -= Show;
    }

    void Show(ControlState state)
    {
        if (Get<Animator>() is { } animator && animator.State != state.ToString()) animator.Play(state.ToString());
    }
}
