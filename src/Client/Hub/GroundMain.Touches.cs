using System.Numerics;
using Quorlane.Client.Graphics;

namespace Quorlane.Client.Hub;

// A ring of light where the player touches the screen.
public sealed partial class GroundMain : IUpdate
{
    const float EffectTime = 3;

    public SceneObject? effectTouch_ { get; set; }

    public void Update()
    {
        if (Input.Touches is [{ Phase: TouchPhase.Began } touch] && effectTouch_ != null) ShowTouch(Screen.ToCanvas(touch.Position));
    }

    void ShowTouch(Vector2 at)
    {
        var effect = effectTouch_!.Copy(ParticleTop.Instance.Object);
        effect.Position = new(at, 0);
        effect.Active = true;
        PromiseFactory.StartDelay(EffectTime).Done(effect.Destroy);
    }
}
