namespace Quorlane.Client.Ui.Widgets;

/// <summary>Keeps its object at the position of another object.</summary>
public sealed class FixedPositionBehaviour : Component, ILateUpdate
{
    public SceneObject? TargetObject { get; set; }

    public void LateUpdate()
    {
        if (TargetObject.IsAlive()) Object.WorldPosition = TargetObject.WorldPosition;
    }
}
