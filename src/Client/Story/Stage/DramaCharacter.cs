namespace Quorlane.Client.Story;

/// <summary>Somebody who speaks in a story.</summary>
[Pending]
public sealed class DramaCharacter(string objectName) : SpriteObject("DramaCharaImage", "", objectName)
{
    /// <summary>Stands in the light only while speaking.</summary>
    public bool TalkerBrightnessMode { get; private set; }
    /// <summary>How long it takes to step into the light.</summary>
    public float TalkerBrightnessSec { get; private set; }

    public void SetTalkerBrightnessMode(bool bEnable, float fTalkerBrightnessSec) => (TalkerBrightnessMode, TalkerBrightnessSec) = (bEnable, fTalkerBrightnessSec);

    [Pending] public void StopShake() { }
}
