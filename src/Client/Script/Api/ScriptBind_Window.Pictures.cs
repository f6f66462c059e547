using Quorlane.Client.Script.Values;

namespace Quorlane.Client.Script.Api;

// Functions for large pictures and movies in stories, and for transitions between backgrounds.
public sealed partial class ScriptBind_Window
{
    public Routine TalkIllust_(string bgSymbol, int option) => Player.SetFixedIllust(bgSymbol, option);
    public Routine CloseIllust_(TimeSec fadeoutTime) => Player.CloseFixedIllust(fadeoutTime.GetSec());

    /// <summary>Plays a movie as an entry in the log of a story. Skips the movie during automatic test play.</summary>
    public async Routine TalkMovie_(string filename, int frametype)
    {
        if (GameData.Instance.IsAgingMode()) await Wait.NextFrame;
        else await Window.TalkMovie_(filename, frametype);
    }

    public Routine BeginSceneChange_(int type, TimeSec time) => Player.BeginSceneChange(type, time.GetSec());
    public Routine EndSceneChange_() => Player.EndSceneChange();
    public Routine WipeMessage_(float param) => Player.WipeMessage(param);
}
