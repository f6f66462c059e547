namespace Quorlane.Client.Assets;

public sealed partial class ResourceCache
{
    /// <summary>Keeps a bundle loaded as long as the object with this component lives. A copy of the object holds its own reference.</summary>
    public class ResourceRefcountBehaviour : Component
    {
        Resource? target;
        int thisRefCount;

        public virtual Resource? targetResource
        {
            get => target;
            set
            {
                for (; thisRefCount > 0; thisRefCount--) target!.DecRef();
                target = value;
                Inc();
            }
        }

        protected void Inc()
        {
            if (target == null) return;
            target.IncRef();
            thisRefCount++;
        }

        protected override void OnDestroy() => targetResource = null;
    }

    /// <summary>
    /// Keeps a bundle loaded for an object that changes what it displays. Further requests for the same bundle add references. A request for another
    /// bundle releases the previous bundle.
    /// </summary>
    public sealed class ResourceRefcountBehaviourEx : ResourceRefcountBehaviour
    {
        public override Resource? targetResource
        {
            set
            {
                if (value != null && value == base.targetResource) Inc();
                else base.targetResource = value;
            }
        }
    }
}
