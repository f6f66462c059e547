namespace Quorlane.Client.lunet.graphics;

// The animations of a model, each identified by a part of the body, such as "bd", and a name, such as "walk".
public abstract partial class ModelBase
{
    public virtual void SetCurrentAnimation(string parts, string key, bool bLoop, float fBlendSec) =>
        AnimationController.SetCurrent(parts, key, key, fBlendSec, bLoop);

    /// <summary>Sets the animation that starts when the current one has ended.</summary>
    public virtual void SetNextAnimation(string parts, string key, bool bLoop, float fBlendSec) =>
        AnimationController.SetNext(parts, key, key, fBlendSec, bLoop);

    public virtual void ClearCurrentAnimation(string parts) => AnimationController.ClearCurrent(parts);
    public virtual void ClearNextAnimation(string parts) => AnimationController.ClearNext(parts);
    public virtual void PlayAnimation(string parts) => AnimationController.PlayCurrent(parts);
    public virtual void StopAnimation(string parts) => AnimationController.StopAnimation(parts);
    public virtual void ChangeSpeedAnimation(string parts, float fSpeed) => AnimationController.ChangeSpeedAnimation(parts, fSpeed);
    public void SetNormalizeTime(string parts, float fNormalizeTime) => AnimationController.SetNormalizeTime(parts, fNormalizeTime);
    public bool IsPause(string parts) => AnimationController.IsPause(parts);
    public virtual void ForcePlayAll() => AnimationController.ForceAllCurrentPlay();

    public void AllClearAnimation()
    {
        foreach (string parts in AnimationController.Parts)
        {
            ClearCurrentAnimation(parts);
            ClearNextAnimation(parts);
        }
    }

    /// <summary>Called when the 3D world becomes visible again. A model can restart its animations here.</summary>
    public virtual void ReturnRootActiveForceAnimationPlay() { }
}
