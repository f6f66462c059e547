namespace Quorlane.Client.Script.Values;

/// <summary>All of somebody, or only the eyes.</summary>
public enum CharaMode { NORMAL, EYE, MAX }

/// <summary>How somebody comes onto the scene.</summary>
public enum CharaAppearType { FALL_DOWN }

/// <summary>How the window for the words of a speaker opens.</summary>
public enum WindowAppearType { NO_MOVE, RISE_UP, CENTER_ZOOM_IN, HORIZONTAL_SLIDE }
