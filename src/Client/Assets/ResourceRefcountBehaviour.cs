namespace Quorlane.Client.Assets;

public sealed partial class ResourceCache
{
    /// <summary>Keeps a bundle loaded as long as the object with this component exists. Copies hold their own reference.</summary>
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

    /// <summary>Keeps a bundle loaded for an object whose content can change. Another bundle replaces the previous one.</summary>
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
