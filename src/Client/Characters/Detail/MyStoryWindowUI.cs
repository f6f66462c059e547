using Quorlane.Client.PlayerData;
using static Quorlane.Records.dg.creature.CompositType;

namespace Quorlane.Client.Characters;

/// <summary>Shows the profile of a character. A button plays the character's voice.</summary>
public sealed class MyStoryWindowUI : Component
{
    dg.creature.Index shownCreature;

    /// <summary>Personal data such as the birthday. It is hidden for characters that only serve as materials.</summary>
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
        shownCreature = creature;
        var profile = new PartyExplanation(shownCreature);
        CvName.Text = profile.CvName;
        Birthday.Text = profile.Birthday;
        Age.Text = profile.Age;
        BloodType.Text = profile.BloodType;
        MyStory.Text = profile.Message;
        Facts.Active = isPerson;
        VoiceBtn.Object.Active = GameData.Instance.ReadCreatureDataInfo(shownCreature).VoiceSet != 0;
        VoiceBtn.Interactable = isPerson && UiaData.IsVoiceDownload;
    }

    public void OnVoice() => CharacterVoice.Say(shownCreature, voices => Fate.Dice().Next(100) switch
    {
        <= 30 => voices.AddPartyVoice[0],
        <= 60 => voices.AddPartyVoice[1],
        _ => voices.GachaVoice,
    });
}
