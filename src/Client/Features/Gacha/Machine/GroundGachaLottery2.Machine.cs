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

// The animation of the lottery machine: it takes coins, plays a film and throws out cards. The results of the draw are already known when it starts.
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

    /// <summary>
    /// The number of rare characters in the last draw; always 0 for boxes and trial draws. If there are any, the player is asked to write a review of the game
    /// afterwards.
    /// </summary>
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
        ShowHeaderAndFooter(false);
        CountRareResults(results);
        ChooseCardsThatHideRarity(results);
        // This object holds everything that is hidden during a draw.
        gachaStartFrame_.Active = false;
        // Prizes from a box go to the present box.
        gachaThumbnailFrame_.ComeAsPresents = gachaSet_ is { IsBox: true };
        GachaButtonVisible(false);
        LightTubes();
        // Until now, the monitor of the machine has presented the lottery.
        await StopGachaDisplay();
        await ShowPictureUntilTap();
        bool wereFaceDownCardsShown = await PlayMachineAnimation(results);
        // If the player skipped the animation before the face-down cards appeared, show them now.
        if (!wereFaceDownCardsShown) await resultThumbnailView();
        await OpenCards(cacheInventory);
        if (gachaSet_ is { IsBox: true }) await RenewBox();
        ShowsResults = true;
        // Show all cards face up, with their true rarities (rarityUpFlag 0).
        await gachaThumbnailFrame_.SetGachaResult(isClosed: false, rarityUpFlag: 0, isNewDraw: true);
        // Set the flag that a character has changed. So far, nothing depends on it.
        GameData.Instance.BeUpdateLeftPanelInformationDetail();
    }

    /// <summary>
    /// Lets the glowing tubes below the monitor show that the machine is working. Sometimes they announce a rare result. They never do so if a face-down card
    /// hides its rarity, because that would spoil the surprise.
    /// </summary>
    void LightTubes()
    {
        bool hidesAnyCardItsRarity = rarityUpFlag != 0;
        bool announcesRareResult = rarity5Count > 0 && !hidesAnyCardItsRarity && Happens(NIXIE_TUBE_POWER_RATIO);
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

    /// <summary>
    /// Decides by chance which cards with new and rare characters show a lower rarity until they are turned over. The last of ten cards always shows its true
    /// rarity.
    /// </summary>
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
        rarity5Count += rareResults.Count;
        // After a draw with rare characters, the player is asked for a review. Trial draws (IsRedraw) and boxes do not count.
        bool canLeadToReview = gachaSet_ is { data.IsRedraw: false, IsBox: false };
        if (canLeadToReview) reviewCount += rareResults.Count(IsNormalCharacter);

        // Characters that are only used to strengthen others do not count.
        static bool IsNormalCharacter(CInventory result) =>
            result.IsCharacter && result.Character.CompositType == (int)dg.creature.CompositType.COMPOSIT_TYPE_NORMAL;
    }

    /// <returns>Whether the face-down cards were shown. False if the player skipped the animation before they appeared.</returns>
    async Routine<bool> PlayMachineAnimation(List<CInventory> results)
    {
        bool wereFaceDownCardsShown = false;
        // Light up the monitor of the machine, on which the movie will play.
        SetBlackFilter(false);
        // The names on the cards will be drawn into textures. Begin prepares that, and OpenCards ends it.
        FontOffscreenSystem.Instance.Begin();
        AnimeCtrl_.Active = true;
        // Draws for support points have a movie of their own.
        string movie = CostsSupportPoints ? "gacha_sc011.mp4" : "gacha_sc021.mp4";
        MoviePlayer.Play(displayObject_, movie, gachaStartMovieSize, Vector2.Zero, MoviePlayer.AfterFadeSwitch.None,
            _screenRotate: false, bgmPause: false, mask: false);
        skipButton_.Active = true;
        detectSkip = false;
        await WaitTimeoutOrSkip(SecondsBeforeCoins);
        // Show how the player puts coins into the machine.
        if (!detectSkip) await VestrelInsertAnimation(results.Count);
        if (!detectSkip)
        {
            // Let the machine shake until it has thrown out all cards.
            atmShake = new(shakeRoot_, Vector2.Zero, ShakeRadius, results.Count == 1 ? SecondsOfShortShake : SecondsOfLongShake);
            await WaitTimeoutOrSkip(SecondsBeforeCards);
            if (!detectSkip)
            {
                await DischargeCardAnimation(results);
                wereFaceDownCardsShown = true;
            }
            atmShake.Destroy();
            atmShake = null;
        }
        SetBlackFilter(true);
        await Wait.For(() => detectSkip || MoviePlayer.IsMovieEnd);
        MoviePlayer.Stop();
        AnimeCtrl_.Active = false;
        return wereFaceDownCardsShown;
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
            string cardLayout = Fate.Dice().GetItems(cardLayouts, length: 1)[0];
            // The layouts call the falling cards "Resume".
            var card = Layouts.Create(cardLayout, parent: resumePos_);
            card.Find("ResumeImage")!.Get<Image>()!.Sprite = result.PictureFaceDown(HidesRarity(i));
            cards.Add(card.Get<Animator>()!);
            SoundSystem.Instance.PlaySe("SE_SYS_GACHA_PAPER_OUT");
            await Wait.Seconds(DischargeIntervalTime);
        }
        await Wait.For(() => detectSkip || cards.TrueForAll(card => card.NormalizedTime >= 1));
        foreach (var card in cards) card.Object.Destroy();
        // The player has only skipped the fall of the cards. Forget the skip, so that the face-down cards are still shown.
        detectSkip = false;
        SetBlackFilter(true);
        await resultThumbnailView();
    }

    /// <summary>Shows all cards face down for a short time. They only tell how rare each result is.</summary>
    async Routine resultThumbnailView()
    {
        await gachaThumbnailFrame_.SetGachaResult(isClosed: true, rarityUpFlag, isNewDraw: true);
        await WaitTimeoutOrSkip(SecondsForClosedCards);
        gachaThumbnailFrame_.Close();
    }

    /// <summary>
    /// Turns over the cards one after the other, with an animation for each. If the player skips one, the remaining animations are left out, too.
    /// </summary>
    async Routine OpenCards(UiaCacheInventory cacheInventory)
    {
        ChangeNixiTube(NixiTubeType.InOperation);
        NotificationWindow.Instance.CloseMessage();
        SetBackKeyAction(OnClickSkipButton);
        skipButton_.Active = true;
        detectSkip = false;
        bool wasLastCardNew = true;
        for (int cardIndex = 0; cardIndex < cacheInventory.Records.Count; cardIndex++)
        {
            if (detectSkip) break;
            var result = cacheInventory.Records[cardIndex];
            await (result.IsCharacter ? CreatureGetAnimation(cardIndex, cacheInventory) : ItemGetAnimation(cardIndex, cacheInventory));
            await Wait.For(() => detectSkip || IsGetAnimationOver);
            // A character that the player never had before stays on the screen until he taps. All other cards close after a moment.
            bool isNewCharacter = result.FirstAcquisitionFlag;
            wasLastCardNew = isNewCharacter;
            if (isNewCharacter) await StartAnyTap(animeTapToContinue);
            else if (!detectSkip) await Wait.Seconds(SecondsForKnownCard);
            if (SoundSystem.Instance.IsPlayVoice(voiceName)) SoundSystem.Instance.StopVoice(voiceName, 0);
            CloseGetAnimation();
        }
        // Wait a moment before all results appear together. After a new character, the player has already tapped to go on.
        if (!wasLastCardNew) await Wait.Seconds(SecondsForKnownCard);
        // All names for the cards have been drawn into textures.
        FontOffscreenSystem.Instance.End();
        skipButton_.Active = false;
        // From now on, no button counts as held down.
        AppButton.ClearDownButton();
        MoviePlayer.Close();
        ChangeNixiTube(NixiTubeType.Idle);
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
