namespace Quorlane.Client.Script.Values;

/// <summary>The part of a character that is visible: the whole character, or only the eyes.</summary>
public enum CharaMode { NORMAL, EYE, MAX }

/// <summary>The animation with which a character appears.</summary>
public enum CharaAppearType { FALL_DOWN }

/// <summary>The animation with which a speaker's text window opens.</summary>
public enum WindowAppearType { NO_MOVE, RISE_UP, CENTER_ZOOM_IN, HORIZONTAL_SLIDE }
