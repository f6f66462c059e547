namespace Quorlane.Engine;

/// <summary>A component that is updated once per frame, while it is enabled and its object is active.</summary>
public interface IUpdate { void Update(); }

/// <summary>A component that is updated once per frame, after all updates, routines and motions.</summary>
public interface ILateUpdate { void LateUpdate(); }

/// <summary>
/// A component that is updated in fixed steps of <see cref="Clock.FixedDelta"/> seconds of game time. A frame can have none, one or several of them.
/// </summary>
public interface IFixedUpdate { void FixedUpdate(); }
