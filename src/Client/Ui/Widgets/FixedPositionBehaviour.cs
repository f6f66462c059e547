namespace Quorlane.Client.Ui.Widgets;

/// <summary>Stays where another object is.</summary>
public sealed class FixedPositionBehaviour : Component, ILateUpdate
{
    public SceneObject? TargetObject { get; set; }

    public void LateUpdate()
    {
        if (TargetObject.IsAlive()) Object.WorldPosition = TargetObject.WorldPosition;
    }
}
