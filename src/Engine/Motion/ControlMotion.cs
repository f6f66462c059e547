namespace Quorlane.Engine;

/// <summary>Shows the state of the control on the same object with the motion "Normal", "Pressed" or "Disabled".</summary>
public sealed class ControlMotion : Component
{
    Control? control;

    protected override void OnEnable()
    {
        control = Get<Control>();
        if (control == null) return;
        control.StateChanged += Show;
        // Begin at the end of the motion, because the control is already in this state.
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
