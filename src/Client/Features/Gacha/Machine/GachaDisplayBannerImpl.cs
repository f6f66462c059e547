using Quorlane.Client.Characters;
using Quorlane.Client.Graphics;
using Quorlane.Client.Ui;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Gacha;

/// <summary>Presents a character that a lottery features, on the monitor of the lottery machine.</summary>
public sealed class GachaDisplayBannerImpl : Component
{
    public Animator displayAnimator_ { get; set; } = null!;
    public Image charaIllustration_ { get; set; } = null!;
    public TempRenderImage chara3DRawImage_ { get; set; } = null!;
    public Label charaNameText_ { get; set; } = null!;
    public Label charaRubyText_ { get; set; } = null!;
    public Label className_ { get; set; } = null!;
    public Image classIcon_ { get; set; } = null!;
    public Image attributeIcon_ { get; set; } = null!;
    public Label cv_ { get; set; } = null!;

    // The character's level, and its HP, speed, attack and defence at that level.
    public Label levelNumberText_ { get; set; } = null!;
    public Label statusValueHp_ { get; set; } = null!;
    public Label statusValueAtack_ { get; set; } = null!;
    public Label statusValueSpAttack_ { get; set; } = null!;
    public Label statusValueDefense_ { get; set; } = null!;
    public Label statusValueSpDefense_ { get; set; } = null!;
    public Label statusValueSpeed_ { get; set; } = null!;
    public Label skillNameText_ { get; set; } = null!;
    public Label catchcopyB_Text_ { get; set; } = null!;
    public SceneObject[] rareStartIconArray_ { get; set; } = [];

    /// <summary>The picture behind the description of the skill.</summary>
    public Image skillBgImage_ { get; set; } = null!;

    /// <summary>Shows a character. Ends when the animation is over, or when isStopped returns true.</summary>
    /// <param name="skillPictureSuffix">The last part of the file name of the picture behind the skill's text; null or empty for no picture.</param>
    public async Routine Show(int creatureIndex, string? skillPictureSuffix, Func<bool> isStopped)
    {
        var character = LotteryCharacter.Read(creatureIndex);
        var picture = IconManager.GetLargeImageCharacterDetailFullForDetail(character.OnePictureFileName, Object);
        await picture.Settled();
        charaIllustration_.Sprite = picture.IsResolved ? picture.Value : null;
        skillBgImage_.Sprite = skillPictureSuffix is { Length: > 0 } ? Bundles.Find<Sprite>($"skill/Ui_Skill_Sss_{skillPictureSuffix}") : null;
        skillBgImage_.Object.Active = skillBgImage_.Sprite != null;
        Fill(character, new PartyExplanation((dg.creature.Index)creatureIndex));
        Object.Active = true;
        // Show the 3D figure of the character until the animation is over.
        chara3DRawImage_.MyPartyStatus = character;
        displayAnimator_.Restart();
        await Wait.For(() => isStopped() || displayAnimator_.NormalizedTime >= 1);
        chara3DRawImage_.MyPartyStatus = null;
        Object.Active = false;
    }

    void Fill(PartyStatus character, PartyExplanation profile)
    {
        charaNameText_.Text = character.Name;
        charaRubyText_.Text = UIUtility.GetReading(character.Name, character.NameRuby);
        cv_.Text = Words.Of(GACHA_CHARACTER_VOICE_TEXT, ("cv", profile.CvName));
        className_.Text = GameData.Instance.GetClassName(character.classIndex);
        classIcon_.Sprite = IconManager.GetClassIcon(character.classIndex);
        attributeIcon_.Sprite = IconManager.GetTerrainIcon(character.Terrain);
        ShowValues(character);
        ShowSkill(character.GetSkillIndex(0));
        foreach (var (i, star) in rareStartIconArray_.Index()) star.Active = i < character.GetRarity();
    }

    void ShowValues(PartyStatus character)
    {
        levelNumberText_.Text = $"Lv {character.GetLevel()}";
        statusValueHp_.Text = $"{character.GetMaxHp()}";
        statusValueSpeed_.Text = $"{character.GetSpeed()}";
        statusValueAtack_.Text = $"{character.GetPhysicalAttack()}";
        statusValueSpAttack_.Text = $"{character.GetSkillAttack()}";
        statusValueDefense_.Text = $"{character.GetPhysicalDefence()}";
        statusValueSpDefense_.Text = $"{character.GetSkillDefence()}";
    }

    void ShowSkill(dg.skill.Index skill)
    {
        skillNameText_.Text = skill == 0 ? "" : GameData.Instance.GetSkillName(skill);
        // In spite of its name, this text explains the skill.
        catchcopyB_Text_.Text = skill == 0 ? "" : GameData.Instance.GetSkillExplanationText(skill);
    }
}
