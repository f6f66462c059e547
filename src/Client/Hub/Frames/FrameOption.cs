using System.Globalization;
using System.Text.RegularExpressions;
using Quorlane.Client.Graphics;

namespace Quorlane.Client.Hub;

/// <summary>
/// One request for a screen of the hub. It stays in the history for as long as somebody can come back to it, with all that the screen has noted in it.
/// </summary>
public sealed partial class FrameOption
{
    /// <summary>The screen's whole address.</summary>
    public Uri? Uri { get; internal set; }

    /// <summary>The address comes from outside of the game.</summary>
    public bool IsLink { get; internal set; }

    /// <summary>What follows the question mark in the address.</summary>
    public Dictionary<string, string> UriParam { get; set; } = [];

    /// <summary>What the caller hands to the screen.</summary>
    public object? Param { get; set; }

    /// <summary>What a later screen answers on the way back to this one.</summary>
    public object? BackResult { get; internal set; }
    public bool IsBack { get; internal set; }

    /// <summary>The request changes only the state of the screen that is shown.</summary>
    public bool IsPushState { get; set; }
    public bool IsChangeState { get; set; }
    public bool ClearHistory { get; set; }

    /// <summary>Where the way back leads when the history holds nothing else; home if not given.</summary>
    public string? UpperFrameUrl { get; set; }

    /// <summary>Set by a screen that the player may not leave now.</summary>
    public bool CancelBack { get; set; }

    /// <summary>The screen ends when it is left, instead of being kept for its next visit.</summary>
    public bool ReuseFrame { get; set; } = true;
    public bool NoDayChangeCheck { get; set; }

    /// <summary>The screen comes also where it is shown already, since what it tells has changed.</summary>
    public bool IsAnew { get; set; }

    /// <summary>An address from outside may lead away from this screen.</summary>
    public bool IsMovableRescue { get; set; }

    // How the change looks.
    public bool NoFade { get; set; }
    public bool NoFadeout { get; set; }
    public bool NoFadein { get; set; }
    public Fader.ColorType FaderColorType { get; set; }
    public FadeConst.Pattern FaderPattern { get; set; }

    // What surrounds the screen.
    public XString.TagedString Caption { get; set; }
    public XString.TagedString Subcaption { get; set; }
    public GroundMainHeader.HeaderType HeaderType { get; set; }
    public HeaderItem[] HeaderItems { get; set; } = [];
    public GroundMainFooter.FooterType FooterType { get; set; }
    public int FooterTabNum { get; set; }
    public FrameBackgroundType Background { get; set; } = FrameBackgroundType.Normal;
    public FrameParticleType Particle { get; set; }
    public bool OtherButton { get; set; } = true;

    /// <summary>Which help the header's question mark opens.</summary>
    public string? InfoButtonEntry { get; set; }

    /// <summary>The screen lies over the 3D scene of the map, or that of the home.</summary>
    public bool IsWorldMap { get; set; }
    public bool IsSchoolTop3D { get; set; }

    /// <summary>That of the home if not given; "MAINTAIN" or "OPENING" leaves what plays.</summary>
    public string? BGM { get; set; }

    /// <summary>A character's detail that lies over the screen.</summary>
    public CharacterModalOption? modalOption { get; set; }

    /// <summary>The address as text.</summary>
    public string Url => Uri?.AbsoluteUri ?? "";

    /// <summary>The address without scheme and parameters, such as "/menu/SchoolTop".</summary>
    public string LocalPath => Uri?.LocalPath ?? "";

    [GeneratedRegex(".*/([^?^$]+)")]
    private static partial Regex frameNameRegex { get; }

    public string GetFrameName() => frameNameRegex.Match(Url).Groups[1].Value;
    public string GetStringParam(string key, string defaultValue) => UriParam.GetValueOrDefault(key, defaultValue);

    public int GetIntParam(string key, int defaultValue) =>
        int.TryParse(UriParam.GetValueOrDefault(key), NumberStyles.Integer, CultureInfo.InvariantCulture, out int value) ? value : defaultValue;

    public float GetFloatParam(string key, float defaultValue) =>
        float.TryParse(UriParam.GetValueOrDefault(key), NumberStyles.Float, CultureInfo.InvariantCulture, out float value) ? value : defaultValue;

    /// <summary>The character whose detail is open, and those to whom one can turn from there.</summary>
    public sealed record CharacterModalOption(int Xid, List<int> XidList, PartyStatus? Status, bool LockMarkVisible);
}
