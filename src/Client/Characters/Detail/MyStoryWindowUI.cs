using Quorlane.Client.PlayerData;
using static Quorlane.Records.dg.creature.CompositType;

namespace Quorlane.Client.Characters;

/// <summary>A character's profile, with a few words in its own voice.</summary>
public sealed class MyStoryWindowUI : Component
{
    dg.creature.Index who;

    /// <summary>What only those have who live.</summary>
    public SceneObject Facts { get; set; } = null!;
    public Label CvName { get; set; } = null!;
    public Label Birthday { get; set; } = null!;
    public Label Age { get; set; } = null!;
    public Label BloodType { get; set; } = null!;
    public Label MyStory { get; set; } = null!;
    public AppButton VoiceBtn { get; set; } = null!;

    public void SetExplanation(PartyStatus character) => SetExplanation(character.GetCreatureIndex(), character.GetCompositType() == COMPOSIT_TYPE_NORMAL);

    public void SetExplanation(dg.creature.Index creature, bool isPerson)
    {
        who = creature;
        var profile = new PartyExplanation(who);
        CvName.Text = profile.CvName;
        Birthday.Text = profile.Birthday;
        Age.Text = profile.Age;
        BloodType.Text = profile.BloodType;
        MyStory.Text = profile.Message;
        Facts.Active = isPerson;
        VoiceBtn.Object.Active = GameData.Instance.ReadCreatureDataInfo(who).VoiceSet != 0;
        VoiceBtn.Interactable = isPerson && UiaData.IsVoiceDownload;
    }

    public void OnVoice() => CharacterVoice.Say(who, voices => Fate.Dice().Next(100) switch
    {
        <= 30 => voices.AddPartyVoice[0],
        <= 60 => voices.AddPartyVoice[1],
        _ => voices.GachaVoice,
    });
}
