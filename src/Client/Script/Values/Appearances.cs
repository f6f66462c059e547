namespace Quorlane.Client.Script.Values;

/// <summary>The part of a character that the picture shows: all of it, or only the eyes.</summary>
public enum CharaMode { NORMAL, EYE, MAX }

/// <summary>How a character comes into the picture.</summary>
public enum CharaAppearType { FALL_DOWN }

/// <summary>How the text window of a speaker opens.</summary>
public enum WindowAppearType { NO_MOVE, RISE_UP, CENTER_ZOOM_IN, HORIZONTAL_SLIDE }
