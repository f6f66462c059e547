namespace Quorlane.Client.Hub;

/// <summary>The pictures that a screen can have as its background.</summary>
public enum FrameBackgroundType { None, Normal, Shop, Character, Item, Craft, Backlog, Bingo, WorldmapNormal, WorldmapHard, WorldmapVeryhard }

/// <summary>The particles that can float in front of a screen's background.</summary>
public enum FrameParticleType { None, Ash, Fire }

/// <summary>The values that the hub's header can show.</summary>
public enum HeaderItem { GakuenLevel, PlayerInfo, Vestrel, Gold, FriendPoint, Stamina, RestructurePoint, Garakuta, UnlockKey }
