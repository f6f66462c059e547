using Quorlane.Client.Characters.Widgets;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.Const;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Characters;

/// <summary>The screen where a character awakens. This costs materials and money.</summary>
public sealed class GroundCharacterAwake : GrowthFrame
{
    /// <summary>What the awakening needs, and what it would change.</summary>
    KorvoPartyAwakeResult forecast = new();
    /// <summary>What the awakening has changed.</summary>
    KorvoPartyAwakeResult outcome = new();
    SkillExplanationSkillWindowUI explanationWindow = null!;

    public CharacterSkillScroolUI Skills { get; set; } = null!;
    public SceneObject ExplanationPos { get; set; } = null!;

    private protected override GrowthTexts Texts { get; } =
        new(CHARCTER_DETAIL_AWAKENING__CAPTION, "talkhelp_strength_chara_awake", "VO_092_SHOP_07", "VO_092_SHOP_08", "VO_092_SHOP_09", GAME_MENU_MEMBER_AWAKE_CONF);

    private protected override string SceneName => "Kakusei";
    private protected override string Sound => "SE_SYS_CHARA_KAKUSEI";
    private protected override ResultCode ReasonNotToGrow => (ResultCode)forecast.result;

    protected override void OnCreate()
    {
        explanationWindow = SkillExplanationSkillWindowUI.CreateUI(ExplanationPos, "Explanation", chaseTocuhPointEnable: false)!;
        explanationWindow.CloseButton.Click.Add(() => Skills.SetCursorActive(false));
    }

    public override void OnStartFrame(FrameOption opt)
    {
        base.OnStartFrame(opt);
        opt.Subcaption = new(Words.Of(CHARCTER_DETAIL_AWAKENING__TEXT_LEVEL, ("n0", forecast.needLevel)));
    }

    /// <summary>Opens the list of materials, where the player can make missing materials from others.</summary>
    public void OnOpenSozaiWindow() => GroundMain.SetFrame("menu/SozaiWindowList");

    private protected override void UpdateStatus()
    {
        forecast = ForecastAwakening();
        NormalStatus.SetParameters(character);
        Skills.SetSpecialSkill(character, explanationWindow);
        // MaterialSet is the panel with the price: materials and money.
        MaterialSet.ValueSet(forecast);
        // Enable the button even if the character cannot awaken yet. A tap then tells the player why it cannot.
        bool isTooEarly = !Data.IsCharacterAwakeProssible(UniqueId);
        if (isTooEarly) MaterialSet.ExcuteButton.Interactable = true;
    }

    /// <summary>Returns what the awakening needs, and what it would change. The character does not awaken yet.</summary>
    KorvoPartyAwakeResult ForecastAwakening() => Data.CheckPartyAwakeParam(GameData.AwakeningOf(UniqueId), parameterCheck: true);

    private protected override ResultCode Execute()
    {
        outcome = Data.ExecutePartyAwake(GameData.AwakeningOf(UniqueId));
        return (ResultCode)outcome.result;
    }

    private protected override void SendLog(PartyStatus characterBefore, IReadOnlyList<PartyStatus> helpers, int moneyBefore) =>
        UiaData.Instance.SendLogCreateCharacterAwake(outcome, moneyBefore);

    private protected override async Routine PlayScenes(Production production, PartyStatus characterBefore)
    {
        var oldFigure = await LoadFigure(characterBefore);
        var newFigure = await LoadFigure(character);
        var eyePicture = await IconManager.GetLargeImage(Data.GetCharacterCutInThumbnailName(characterBefore.GetCreatureIndex()), Object);
        // The first part of the scene shows how the old figure turns into the new one.
        var change = production.PlayScene("production/Kakusei_A", Object, scene =>
        {
            // The layout contains placeholders ("Dummy"). Put the pictures of this character there.
            scene.Part<Image>("CharaIllust_Dummy").Sprite = oldFigure;
            string[] newFigureParts = ["CharaIllust_Dummy_KAKUSEI", "CharaIllust_Dummy_KAKUSEI_01", "CharaIllust_Dummy_KAKUSEI_02"];
            foreach (string name in newFigureParts) scene.Part<Image>(name).Sprite = newFigure;
            scene.Part<Image>("Drama_Chara_KomaB_Dummy").Sprite = eyePicture;
        });
        ShowCharacter();
        await change;
        await PlayEffects(production, "B");
    }

    private protected override async Routine ShowOutcome(PartyStatus characterBefore)
    {
        GroundMain.Back();
        await Wait.NextFrame;
    }

    Promise<Sprite?> LoadFigure(PartyStatus shownCharacter) => IconManager.GetLargeImageCharacterDetailFull(shownCharacter.OnePictureFileName, Object);
}
