using System.Numerics;
using Quorlane.Client.Graphics;

namespace Quorlane.Client.Hub;

// Shows a ring of light where the player touches the screen.
public sealed partial class GroundMain : IUpdate
{
    public SceneObject effectTouch_ { get; set; } = null!;

    public void Update()
    {
        if (Input.Touches is [{ Phase: TouchPhase.Began } touch]) ShowTouch(Screen.ToCanvas(touch.Position));
    }

    void ShowTouch(Vector2 at)
    {
        var effect = effectTouch_.Copy(ParticleTop.Instance.Object);
        effect.Position = new(at, 0);
        effect.Active = true;
        effect.Get<Animator>()!.Play("Spread").Finally(effect.Destroy);
    }
}
