namespace Quorlane.Client.Assets;

public sealed partial class ResourceCache
{
    /// <summary>Keeps a bundle loaded as long as its object lives. A copy of the object holds a reference of its own.</summary>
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

    /// <summary>For an object that changes what it shows: everything from one bundle counts, and the first thing from another lets go of the bundle before.</summary>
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
