using System.Globalization;
using System.Text.RegularExpressions;
using Quorlane.Client.Graphics;

namespace Quorlane.Client.Hub;

/// <summary>
/// A request to open a screen of the hub. It stays in the history while the player can still come back to the screen, together with everything that the
/// screen has stored in it.
/// </summary>
public sealed partial class FrameOption
{
    /// <summary>The full address of the screen; null until the hub has received the request.</summary>
    public Uri? Uri { get; internal set; }

    /// <summary>Whether the address comes from outside the game.</summary>
    public bool IsLink { get; internal set; }

    /// <summary>The parameters of the address, by their names.</summary>
    public Dictionary<string, string> UriParam { get; set; } = [];

    /// <summary>The object that the caller passes to the screen; null for none.</summary>
    public object? Param { get; set; }

    /// <summary>The result that a later screen returns when the player comes back to this one; null for none.</summary>
    public object? BackResult { get; internal set; }
    public bool IsBack { get; internal set; }

    /// <summary>Whether the request only changes the state of the current screen.</summary>
    public bool IsPushState { get; set; }
    public bool IsChangeState { get; set; }
    public bool ClearHistory { get; set; }

    /// <summary>The address to which the back button leads when the history is empty; null for the home screen.</summary>
    public string? UpperFrameUrl { get; set; }

    /// <summary>Whether the screen keeps the player from going back now.</summary>
    public bool CancelBack { get; set; }

    /// <summary>Whether the screen is kept for its next visit when it closes. Otherwise it is destroyed.</summary>
    public bool ReuseFrame { get; set; } = true;
    public bool NoDayChangeCheck { get; set; }

    /// <summary>Whether to open the screen even if the same address is already shown, because its content has changed.</summary>
    public bool IsAnew { get; set; }

    /// <summary>Whether a link from outside may replace this screen.</summary>
    public bool IsMovableRescue { get; set; }

    // How the change from the screen before to this one looks.
    public bool NoFade { get; set; }
    public bool NoFadeout { get; set; }
    public bool NoFadein { get; set; }
    public Fader.ColorType FaderColorType { get; set; }
    public FadeConst.Pattern FaderPattern { get; set; }

    // What surrounds the screen: captions, header, footer and background.
    public XString.TagedString Caption { get; set; }
    public XString.TagedString Subcaption { get; set; }
    public GroundMainHeader.HeaderType HeaderType { get; set; }
    public HeaderItem[] HeaderItems { get; set; } = [];
    public GroundMainFooter.FooterType FooterType { get; set; }
    public int FooterTabNum { get; set; }
    public FrameBackgroundType Background { get; set; } = FrameBackgroundType.Normal;
    public FrameParticleType Particle { get; set; }
    public bool OtherButton { get; set; } = true;

    /// <summary>The name of the help that the help button in the header opens; null for the help that is named after the screen.</summary>
    public string? InfoButtonEntry { get; set; }

    /// <summary>Whether the screen lies over the 3D scene of the map.</summary>
    public bool IsWorldMap { get; set; }
    public bool IsSchoolTop3D { get; set; }

    /// <summary>The name of the music; null for the music of the home screen. "MAINTAIN" and "OPENING" keep the current music.</summary>
    public string? BGM { get; set; }

    /// <summary>The character whose detail is open over this screen; null for none.</summary>
    public CharacterModalOption? modalOption { get; set; }

    /// <summary>The full address as text; empty if there is none.</summary>
    public string Url => Uri?.AbsoluteUri ?? "";

    /// <summary>The address without its scheme and parameters, such as "/menu/SchoolTop".</summary>
    public string LocalPath => Uri?.LocalPath ?? "";

    [GeneratedRegex(".*/([^?^$]+)")]
    private static partial Regex frameNameRegex { get; }

    public string GetFrameName() => frameNameRegex.Match(Url).Groups[1].Value;
    public string GetStringParam(string key, string defaultValue) => UriParam.GetValueOrDefault(key, defaultValue);

    public int GetIntParam(string key, int defaultValue) =>
        int.TryParse(UriParam.GetValueOrDefault(key), NumberStyles.Integer, CultureInfo.InvariantCulture, out int value) ? value : defaultValue;

    public float GetFloatParam(string key, float defaultValue) =>
        float.TryParse(UriParam.GetValueOrDefault(key), NumberStyles.Float, CultureInfo.InvariantCulture, out float value) ? value : defaultValue;

    /// <summary>The character whose detail is open, and the characters that the player can page through from there.</summary>
    public sealed record CharacterModalOption(int Xid, List<int> XidList, PartyStatus? Status, bool LockMarkVisible);
}
