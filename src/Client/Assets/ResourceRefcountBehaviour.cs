namespace Quorlane.Client.Assets;

public sealed partial class ResourceCache
{
    /// <summary>Keeps a bundle loaded as long as the object with this component exists. A copy of the object holds a reference of its own.</summary>
    public class ResourceRefcountBehaviour : Component
    {
        Resource? target;
        int referenceCount;

        public virtual Resource? targetResource
        {
            get => target;
            set
            {
                for (; referenceCount > 0; referenceCount--) target!.DecRef();
                target = value;
                AddReference();
            }
        }

        protected void AddReference()
        {
            if (target == null) return;
            target.IncRef();
            referenceCount++;
        }

        protected override void OnDestroy() => targetResource = null;
    }

    /// <summary>
    /// Keeps a bundle loaded for an object whose content can change. Each further request for the same bundle adds a reference. A request for another bundle
    /// releases the previous bundle.
    /// </summary>
    public sealed class ResourceRefcountBehaviourEx : ResourceRefcountBehaviour
    {
        public override Resource? targetResource
        {
            set
            {
                if (value != null && value == base.targetResource) AddReference();
                else base.targetResource = value;
            }
        }
    }
}
