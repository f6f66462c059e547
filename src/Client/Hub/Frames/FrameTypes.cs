namespace Quorlane.Client.Hub;

/// <summary>The picture behind a screen.</summary>
public enum FrameBackgroundType { None, Normal, Shop, Character, Item, Craft, Backlog, Bingo, WorldmapNormal, WorldmapHard, WorldmapVeryhard }

/// <summary>What floats before that picture.</summary>
public enum FrameParticleType { None, Ash, Fire }

/// <summary>One value in the hub's header.</summary>
public enum HeaderItem { GakuenLevel, PlayerInfo, Vestrel, Gold, FriendPoint, Stamina, RestructurePoint, Garakuta, UnlockKey }
