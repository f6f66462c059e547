using System.Numerics;
using Quorlane.Client.Features.Presents;
using Quorlane.Client.Graphics;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Shell;
using Quorlane.Client.Sound;
using static Quorlane.Client.Features.Presents.UiaCacheInventory;
using static Quorlane.Records.dg.probability.Index;

namespace Quorlane.Client.Features.Gacha;

// The animation of the lottery machine, which takes coins, plays a film and throws out cards.
public sealed partial class GroundGachaLottery2
{
    const float SecondsBeforeCoins = 1, SecondsBeforeCards = 2.5f, DischargeIntervalTime = 0.15f, SecondsForClosedCards = 2, SecondsForKnownCard = 1;
    const float ShakeRadius = 16, SecondsOfShortShake = 6.5f, SecondsOfLongShake = 9;
    const int RareFrom = 5, TenDraws = 10;
    static readonly Vector2 gachaStartMovieSize = new(640, 480);

    static readonly string[] cardLayouts = ["Gacha_Anim_Resume1/Gacha_Anim_Resume1", "Gacha_Anim_Resume2/Gacha_Anim_Resume2"];

    Shake? atmShake;

    public SceneObject shakeRoot_ { get; set; } = null!;
    public SceneObject displayObject_ { get; set; } = null!;

    /// <summary>Holds the animated objects in front of the machine: first the coins, then the cards.</summary>
    public SceneObject AnimeCtrl_ { get; set; } = null!;
    public Animator insertOne { get; set; } = null!;
    public Animator insertMany { get; set; } = null!;
    public SceneObject resumePos_ { get; set; } = null!;

    public SceneObject skipButton_ { get; set; } = null!;
    public SceneObject anyTapSensor_ { get; set; } = null!;
    public SceneObject gachaAnimeTapToContinue { get; set; } = null!;
    public SceneObject animeTapToContinue { get; set; } = null!;

    /// <summary>Whether the player has tapped the button for skipping the animation.</summary>
    internal bool detectSkip { get; private set; }
    internal bool anyTap { get; private set; }

    /// <summary>Bit flags: bit i is set if the face-down card of result i shows a lower rarity than the result has.</summary>
    internal int rarityUpFlag { get; private set; }
    internal int rarity5Count { get; private set; }

    /// <summary>The number of rare characters in the last draw. If there are any, the player is asked for a review of the game.</summary>
    internal int reviewCount { get; private set; }

    /// <summary>Whether a draw costs support points. Also true while no lottery is selected.</summary>
    bool CostsSupportPoints => gachaSet_ is null or { CostsSupportPoints: true };

    public void FixedUpdate() => atmShake?.Update();

    public void OnAnyTap() => anyTap = true;

    public void OnClickSkipButton()
    {
        detectSkip = true;
        if (RedrawConfirmDialog_.Active) OnClickRedrawConfirm(false);
    }

    /// <summary>Plays the whole animation of a draw. Ends when the panel with all cards face up is visible.</summary>
    internal async Routine GachaExcute(UiaCacheInventory cacheInventory)
    {
        var results = cacheInventory.Records;
        PrepareMachine(results);
        await StopGachaDisplay();
        await ShowPictureUntilTap();
        bool wereFaceDownCardsShown = await PlayMachineAnimation(results);
        // If the player skipped the animation before the face-down cards appeared, show these cards now (resultThumbnailView).
        if (!wereFaceDownCardsShown) await resultThumbnailView();
        await OpenCards(cacheInventory);
        if (gachaSet_ is { IsBox: true }) await RenewBox();
        ShowsResults = true;
        // Let the cards fall onto the panel once more, now face up and with their true rarities.
        await gachaThumbnailFrame_.SetGachaResult(isClosed: false, rarityUpFlag: 0, isNewDraw: true);
        // Set the flag that a character has changed. No code reads this flag yet.
        GameData.Instance.BeUpdateLeftPanelInformationDetail();
    }

    void PrepareMachine(List<CInventory> results)
    {
        ShowHeaderAndFooter(false);
        CountRareResults(results);
        ChooseCardsThatHideRarity(results);
        gachaStartFrame_.Active = false;
        // Prizes from a box go to the present box.
        gachaThumbnailFrame_.ComeAsPresents = gachaSet_ is { IsBox: true };
        GachaButtonVisible(false);
        LightTubes();
    }

    /// <summary>Shows with the glowing tubes below the monitor that the machine is working. Sometimes they announce a rare result.</summary>
    void LightTubes()
    {
        bool hidesAnyCardItsRarity = rarityUpFlag != 0;
        bool announcesRareResult = RareResultsDrawn > 0 && !hidesAnyCardItsRarity && Happens(NIXIE_TUBE_POWER_RATIO);
        ChangeNixiTube(announcesRareResult ? NixiTubeType.Action : NixiTubeType.InOperation);
    }

    /// <summary>Shows the picture of the lottery on the monitor until the player taps.</summary>
    async Routine ShowPictureUntilTap()
    {
        detectSkip = false;
        if (gachaSet_?.data.GachaCtrl is { } description) PlacePicture(PictureOf(description));
        await StartAnyTap(gachaAnimeTapToContinue);
        introduction.Object.Active = false;
    }

    /// <summary>Removes the results of the last draw from the screen.</summary>
    internal void GachaExecClose()
    {
        skipButton_.Active = false;
        returnButton_.Active = false;
        gachaStartFrame_.Active = true;
        ResetBackKeyAction();
        // Let the glowing tubes below the monitor show that the machine is idle.
        ChangeNixiTube(NixiTubeType.Idle);
        gachaThumbnailFrame_.Close();
        ShowsResults = false;
    }

    /// <summary>Decides by chance which cards with new and rare results show a lower rarity until they are turned over.</summary>
    void ChooseCardsThatHideRarity(List<CInventory> results)
    {
        // Bit i of these flags is set if the face-down card of result i shows a lower rarity than the result has.
        rarityUpFlag = 0;
        foreach (var (i, result) in results.Index())
        {
            bool isRareAndNew = result.Rarity >= RareFrom && result.FirstAcquisitionFlag;
            bool isLastOfTen = results.Count == TenDraws && i == TenDraws - 1;
            if (isRareAndNew && Happens(GACHA_VIEW_RANKUP_RATIO) && !isLastOfTen) rarityUpFlag |= 1 << i;
        }
    }

    void CountRareResults(List<CInventory> results)
    {
        var rareResults = results.FindAll(result => result.Rarity >= RareFrom);
        RareResultsDrawn += rareResults.Count;
        // After a draw with rare characters, the player is asked for a review. Trial draws (IsRedraw) and boxes do not count.
        bool canLeadToReview = gachaSet_ is { data.IsRedraw: false, IsBox: false };
        if (canLeadToReview) RareCharactersDrawn += rareResults.Count(IsNormalCharacter);

        // Characters that are only used to strengthen others do not count.
        static bool IsNormalCharacter(CInventory result) =>
            result.IsCharacter && result.Character.CompositType == (int)dg.creature.CompositType.COMPOSIT_TYPE_NORMAL;
    }

    /// <returns>Whether the face-down cards were shown. False if the player skipped the animation before they appeared.</returns>
    async Routine<bool> PlayMachineAnimation(List<CInventory> results)
    {
        StartMovie();
        detectSkip = false;
        await WaitTimeoutOrSkip(SecondsBeforeCoins);
        if (!detectSkip) await VestrelInsertAnimation(results.Count);
        bool wereFaceDownCardsShown = !detectSkip && await ShakeAndThrowOutCards(results);
        SetBlackFilter(true);
        await Wait.For(() => detectSkip || MoviePlayer.IsMovieEnd);
        MoviePlayer.Stop();
        AnimeCtrl_.Active = false;
        return wereFaceDownCardsShown;
    }

    void StartMovie()
    {
        // Light up the monitor of the machine, on which the movie will play.
        SetBlackFilter(false);
        // The names on the cards will be drawn into textures. Begin prepares that, and OpenCards ends it.
        FontOffscreenSystem.Instance.Begin();
        AnimeCtrl_.Active = true;
        string movie = CostsSupportPoints ? "gacha_sc011.mp4" : "gacha_sc021.mp4";
        MoviePlayer.Play(displayObject_, movie, gachaStartMovieSize, Vector2.Zero, MoviePlayer.AfterFadeSwitch.None,
            _screenRotate: false, bgmPause: false, mask: false);
        skipButton_.Active = true;
    }

    /// <returns>Whether the cards were thrown out and shown. False if the player skipped the animation before.</returns>
    async Routine<bool> ShakeAndThrowOutCards(List<CInventory> results)
    {
        atmShake = new(shakeRoot_, Vector2.Zero, ShakeRadius, results.Count == 1 ? SecondsOfShortShake : SecondsOfLongShake);
        await WaitTimeoutOrSkip(SecondsBeforeCards);
        bool throwsOutCards = !detectSkip;
        if (throwsOutCards) await DischargeCardAnimation(results);
        atmShake.Destroy();
        atmShake = null;
        return throwsOutCards;
    }

    async Routine VestrelInsertAnimation(int count)
    {
        var (clip, sound) = count > 1 ? (insertMany, "SE_SYS_GACHA_MONEY_IN") : (insertOne, "SE_SYS_GACHA_MONEY_IN_1");
        // Show the coins that the player pays with: jewels ("Vestrel"), event points or support points.
        string coin = "Vestrel";
        if (gachaSet_ is { IsBox: true }) coin = "EventPoint";
        else if (CostsSupportPoints) coin = "Support";
        foreach (var flyingCoin in clip.Object.Children) flyingCoin.Get<Image>()!.Sprite = Bundles.Find<Sprite>($"uigacha/UI_GachaAnim_{coin}");
        clip.Object.Active = true;
        SoundSystem.Instance.PlaySe(sound);
        await Wait.For(() => detectSkip || clip.NormalizedTime >= 1);
        clip.Object.Active = false;
    }

    /// <summary>Lets the machine throw out a card for each result, and then shows the cards face down.</summary>
    async Routine DischargeCardAnimation(List<CInventory> results)
    {
        var cards = new List<Animator>();
        foreach (var (i, result) in results.Index())
        {
            if (detectSkip) break;
            cards.Add(ThrowOutCard(result, HidesRarity(i)));
            await Wait.Seconds(DischargeIntervalTime);
        }
        await Wait.For(() => detectSkip || cards.TrueForAll(card => card.NormalizedTime >= 1));
        foreach (var card in cards) card.Object.Destroy();
        // Forget a skip during the fall of the cards. Otherwise, the panel with the face-down cards would close at once.
        detectSkip = false;
        SetBlackFilter(true);
        await resultThumbnailView();
    }

    /// <summary>Lets a card fall out of the machine, and returns the animation of its fall.</summary>
    Animator ThrowOutCard(CInventory result, bool hidesRarity)
    {
        string cardLayout = Fate.Dice().GetItems(cardLayouts, length: 1)[0];
        // The layouts call the falling cards "Resume".
        var card = Layouts.Create(cardLayout, parent: resumePos_);
        card.Find("ResumeImage")!.Get<Image>()!.Sprite = result.PictureFaceDown(hidesRarity);
        var animation = card.Get<Animator>()!;
        SoundSystem.Instance.PlaySe("SE_SYS_GACHA_PAPER_OUT");
        return animation;
    }

    /// <summary>Shows all cards face down for a short time, before they are turned over.</summary>
    async Routine resultThumbnailView()
    {
        await gachaThumbnailFrame_.SetGachaResult(isClosed: true, rarityUpFlag, isNewDraw: true);
        await WaitTimeoutOrSkip(SecondsForClosedCards);
        gachaThumbnailFrame_.Close();
    }

    /// <summary>Turns over the cards one after the other. If the player skips an animation, the remaining cards are not turned over one by one.</summary>
    async Routine OpenCards(UiaCacheInventory cacheInventory)
    {
        ChangeNixiTube(NixiTubeType.InOperation);
        NotificationWindow.Instance.CloseMessage();
        AllowSkipping();
        bool wasLastCardNew = true;
        for (int cardIndex = 0; cardIndex < cacheInventory.Records.Count; cardIndex++)
        {
            if (detectSkip) break;
            wasLastCardNew = cacheInventory.Records[cardIndex].FirstAcquisitionFlag;
            await OpenCard(cardIndex, cacheInventory);
        }
        // Wait a moment before all results appear together. After a new character, the player has already tapped to go on.
        if (!wasLastCardNew) await Wait.Seconds(SecondsForKnownCard);
        FontOffscreenSystem.Instance.End();
        skipButton_.Active = false;
        // From now on, no button counts as held down.
        AppButton.ClearDownButton();
        MoviePlayer.Close();
        ChangeNixiTube(NixiTubeType.Idle);
    }

    void AllowSkipping()
    {
        SetBackKeyAction(OnClickSkipButton);
        skipButton_.Active = true;
        detectSkip = false;
    }

    async Routine OpenCard(int cardIndex, UiaCacheInventory cacheInventory)
    {
        var result = cacheInventory.Records[cardIndex];
        bool isNewCharacter = result.FirstAcquisitionFlag;
        await (result.IsCharacter ? CreatureGetAnimation(cardIndex, cacheInventory) : ItemGetAnimation(cardIndex, cacheInventory));
        await Wait.For(() => detectSkip || IsGetAnimationOver);
        if (isNewCharacter) await StartAnyTap(animeTapToContinue);
        else if (!detectSkip) await Wait.Seconds(SecondsForKnownCard);
        if (SoundSystem.Instance.IsPlayVoice(voiceName)) SoundSystem.Instance.StopVoice(voiceName, 0);
        CloseGetAnimation();
    }

    async Routine RenewBox()
    {
        bool isEmpty = UiaData.Instance.LotBoxes.Find(gachaSet_!.data.Single!.Id).CanUpgrade;
        await UpdateLotBox();
        if (isEmpty) CanOnlyGoBack = true;
    }

    /// <summary>Shows a prompt, and waits until the player taps anywhere or skips the animation.</summary>
    async Routine StartAnyTap(SceneObject prompt)
    {
        if (detectSkip) return;
        anyTapSensor_.Active = true;
        prompt.Active = true;
        // A tap anywhere sets anyTap, and the button for skipping sets detectSkip.
        anyTap = false;
        await Wait.For(() => anyTap || detectSkip);
        anyTapSensor_.Active = false;
        prompt.Active = false;
        anyTap = false;
    }

    async Routine WaitTimeoutOrSkip(float sec)
    {
        double end = Clock.Now + sec;
        await Wait.For(() => detectSkip || Clock.Now >= end);
    }

    /// <summary>Decides an event by chance. The probability, in percent, comes from the table of probabilities.</summary>
    static bool Happens(dg.probability.Index what) => Fate.Dice().Next(100) < GameData.Instance.GetReadProbabilityValue(what).intValue[0];
}
