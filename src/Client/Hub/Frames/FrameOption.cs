using System.Globalization;
using System.Text.RegularExpressions;
using Quorlane.Client.Graphics;

namespace Quorlane.Client.Hub;

/// <summary>A request to open a screen of the hub. The screen saves its state here, and reads it when the player comes back.</summary>
public sealed partial class FrameOption
{
    /// <summary>The full URL of the screen; null until the hub has received the request.</summary>
    public Uri? Uri { get; internal set; }

    /// <summary>Whether the request comes from a link outside the game, such as one on a web page.</summary>
    public bool IsLink { get; internal set; }

    /// <summary>The parameters of the URL. The keys are their names.</summary>
    public Dictionary<string, string> UriParam { get; set; } = [];

    /// <summary>An object with which the caller tells the screen what to show; null for none.</summary>
    public object? Param { get; set; }

    /// <summary>The result of the screen that the player has just left to come back to this screen; null for none.</summary>
    public object? BackResult { get; internal set; }
    public bool IsBack { get; internal set; }

    /// <summary>Whether the request only changes the state of the current screen, such as its tab.</summary>
    public bool IsPushState { get; set; }
    public bool IsChangeState { get; set; }
    public bool ClearHistory { get; set; }

    /// <summary>The path of the screen that the back button opens when the history has no earlier screen; null for the home screen.</summary>
    public string? UpperFrameUrl { get; set; }

    /// <summary>
    /// Whether the back button has no effect. A screen sets this in <see cref="FrameBase.OnBackKeyPushed"/> if the player has to stay on the screen.
    /// </summary>
    public bool CancelBack { get; set; }

    /// <summary>Whether the screen is kept in memory when it closes, and reused at the next visit. Otherwise it is destroyed.</summary>
    public bool ReuseFrame { get; set; } = true;
    public bool NoDayChangeCheck { get; set; }

    /// <summary>Whether to open the screen again if it is already open with the same URL. Usually, such a request is ignored.</summary>
    public bool ReopensIfOpen { get; set; }

    /// <summary>Whether a link from outside the game may close this screen to open the screen that the link names.</summary>
    public bool IsMovableRescue { get; set; }

    // These two options have no effect. The hub decides by itself whether the picture fades to black.
    public bool NoFade { get; set; }
    public bool NoFadeout { get; set; }

    /// <summary>Whether the screen fades in by itself if the display is already black when it opens. Has no effect if the 3D scene changes, too.</summary>
    public bool NoFadein { get; set; }
    public Fader.ColorType FaderColorType { get; set; }
    public FadeConst.Pattern FaderPattern { get; set; }

    // What the hub shows around the screen: captions, header, footer and background.
    public XString.TagedString Caption { get; set; }
    public XString.TagedString Subcaption { get; set; }
    public GroundMainHeader.HeaderType HeaderType { get; set; }
    public HeaderItem[] HeaderItems { get; set; } = [];
    public GroundMainFooter.FooterType FooterType { get; set; }
    public int FooterTabNum { get; set; }
    public FrameBackgroundType Background { get; set; } = FrameBackgroundType.Normal;
    public FrameParticleType Particle { get; set; }
    public bool OtherButton { get; set; } = true;

    /// <summary>The name of the text that the help button opens. If null, it is derived from the name of the screen.</summary>
    public string? InfoButtonEntry { get; set; }

    /// <summary>Whether the 3D world map is visible behind the screen.</summary>
    public bool IsWorldMap { get; set; }
    public bool IsSchoolTop3D { get; set; }

    /// <summary>The name of the music; null for the music of the home screen. With "MAINTAIN" or "OPENING", the current music continues.</summary>
    public string? BGM { get; set; }

    /// <summary>The character whose details are open over this screen; null for none.</summary>
    public CharacterModalOption? modalOption { get; set; }

    /// <summary>The full URL as text; empty if there is none.</summary>
    public string Url => Uri?.AbsoluteUri ?? "";

    /// <summary>The URL without its scheme and parameters, such as "/menu/SchoolTop".</summary>
    public string LocalPath => Uri?.LocalPath ?? "";

    [GeneratedRegex(".*/([^?^$]+)")]
    private static partial Regex frameNameRegex { get; }

    public string GetFrameName() => frameNameRegex.Match(Url).Groups[1].Value;
    public string GetStringParam(string key, string defaultValue) => UriParam.GetValueOrDefault(key, defaultValue);

    public int GetIntParam(string key, int defaultValue) =>
        int.TryParse(UriParam.GetValueOrDefault(key), NumberStyles.Integer, CultureInfo.InvariantCulture, out int value) ? value : defaultValue;

    public float GetFloatParam(string key, float defaultValue) =>
        float.TryParse(UriParam.GetValueOrDefault(key), NumberStyles.Float, CultureInfo.InvariantCulture, out float value) ? value : defaultValue;

    /// <summary>The character whose details are open, and the characters that the player can page through there.</summary>
    public sealed record CharacterModalOption(int Xid, List<int> XidList, PartyStatus? Status, bool LockMarkVisible);
}
