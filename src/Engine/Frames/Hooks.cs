namespace Quorlane.Engine;

/// <summary>Called once a frame while the component is enabled and its object is active.</summary>
public interface IUpdate { void Update(); }

/// <summary>Called once a frame after all updates, routines and motions.</summary>
public interface ILateUpdate { void LateUpdate(); }

/// <summary>Called 0 to n times a frame, each time for <see cref="Clock.FixedDelta"/> seconds of game time.</summary>
public interface IFixedUpdate { void FixedUpdate(); }
