using Quorlane.Client.Features.Presents;
using Quorlane.Client.Graphics;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Sound;
using Quorlane.Client.Ui;
using static Quorlane.Client.Features.Presents.UiaCacheInventory;
using static Quorlane.Records.dg.creature.CompositType;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Gacha;

// Turns over the drawn cards, each with an animation for its rarity. The back of a card can show a lower rarity than the front.
public sealed partial class GroundGachaLottery2
{
    const float SecondsBeforeVoice = 0.2f, SecondsBeforeUnveiling = 1.5f, SecondsBeforeLateVoice = 1.7f;

    OnePictureAnimeImpl? onePictureAnime;

    public SceneObject middlePosition_ { get; set; } = null!;

    /// <summary>Whether the open card shows a character that the player never had before. Always false for items.</summary>
    internal bool isFirstAcquisition { get; private set; } = true;
    internal string voiceName { get; private set; } = "";

    /// <summary>Whether the animation of the open card has ended. Also true if there is no animation.</summary>
    bool IsGetAnimationOver => onePictureAnime?.Get<Animator>() is not { Speed: not 0, NormalizedTime: < 1 };

    async Routine CreatureGetAnimation(int cardIndex, UiaCacheInventory drawResults)
    {
        var result = drawResults.Records[cardIndex];
        var character = new PartyStatus();
        var characterData = result.Character;
        character.ReadBaseParameter((dg.creature.Index)result.GetIndex(), level: 1);
        var animation = CreateAnimation(cardIndex, result, character.Name);
        animation.areaIcon!.Sprite = IconManager.GetTerrainIcon(character.Terrain);
        animation.classIcon!.Sprite = IconManager.GetClassIcon(character.classIndex);
        animation.CharaRuby!.Text = UIUtility.GetReading(character.Name, character.NameRuby);
        animation.classIcon.Object.Active = animation.classIcon.Sprite != null;
        var fullPicture = IconManager.GetLargeImageCharacterDetailFullForDetail(character.OnePictureFileName, animation.Object);
        await StartAnimation(animation, fullPicture);
        // Characters that are only used to strengthen others have no voice.
        bool hasVoice = (dg.creature.CompositType)characterData.CompositType is not (COMPOSIT_TYPE_LUCK or COMPOSIT_TYPE_EXPERIENCE or COMPOSIT_TYPE_BREAKTHROUGH);
        // If the face-down card hid the rarity of the character, the voice waits until the animation has revealed it.
        float secondsBeforeVoice = HidesRarity(cardIndex) ? SecondsBeforeLateVoice : SecondsBeforeVoice;
        bool isNewCharacter = result.FirstAcquisitionFlag;
        if (isNewCharacter && hasVoice) Run(PlayCharaVoice((dg.voice.set.Index)characterData.VoiceSet, secondsBeforeVoice));
    }

    async Routine ItemGetAnimation(int cardIndex, UiaCacheInventory drawResults)
    {
        var result = drawResults.Records[cardIndex];
        var item = new Item();
        item.ReadBaseParameterByIndex((int)result.GetIndex());
        var animation = CreateAnimation(cardIndex, result, item.Name);
        await StartAnimation(animation, IconManager.GetItemPicture(item.OnePictureImage, animation.Object));
    }

    void CloseGetAnimation()
    {
        onePictureAnime?.Object.Destroy();
        onePictureAnime = null;
    }

    /// <summary>Returns whether the face-down card of a result shows a lower rarity than the result has.</summary>
    bool HidesRarity(int cardIndex) => (rarityUpFlag & 1 << cardIndex) != 0;

    OnePictureAnimeImpl CreateAnimation(int cardIndex, CInventory result, string name)
    {
        isFirstAcquisition = result.FirstAcquisitionFlag;
        int rarity = Math.Max(result.Rarity, 1);
        string animationName = AnimationNameOf(rarity, result.IsCharacter, isFirstAcquisition, HidesRarity(cardIndex));
        var animation = Layouts.Create($"character_get/{animationName}", middlePosition_).Get<OnePictureAnimeImpl>()!;
        animation.Object.Active = false;
        // The theme has colours for the rarities 1 to 7.
        animation.backgroundImage.Color = Theme.Color($"rarity-{Math.Min(rarity, 7)}");
        foreach (var (i, star) in animation.star.Index()) star.Active = i < rarity;
        WriteTexts(animation, name);
        SetSounds(animation, rarity, isUnveiledLater: isFirstAcquisition && HidesRarity(cardIndex));
        onePictureAnime = animation;
        return animation;
    }

    void WriteTexts(OnePictureAnimeImpl animation, string name)
    {
        var writer = FontOffscreenSystem.Instance;
        writer.RequestRenderString64(name);
        writer.RequestRenderString32(Words.Of(isFirstAcquisition ? GACHA_RESULT_NEW_MEMBER : GACHA_RESULT_EXIST_MEMBER));
        animation.cutinUpperText.Sprite = writer.GetTexture64().Sprite;
        animation.cutinLowerText.Sprite = writer.GetTexture32().Sprite;
    }

    /// <param name="isUnveiledLater">Whether the card reveals its true rarity only during the animation. The fanfare then plays at that moment.</param>
    static void SetSounds(OnePictureAnimeImpl animation, int rarity, bool isUnveiledLater)
    {
        string fanfare = $"SE_SYS_GACHA_GET_RARE{Math.Min(rarity, 5)}";
        var sounds = animation.Get<AttachAnimatorSoundPlayer>()!;
        sounds.SetParameter(0, 0, isUnveiledLater ? "SE_SYS_GACHA_PAPER_OUT" : fanfare);
        if (isUnveiledLater) sounds.SetParameter(1, SecondsBeforeUnveiling, fanfare);
    }

    /// <summary>Returns the name of the layout with the animation that turns over a card. Results that are not new get a short animation.</summary>
    /// <param name="hidesRarity">Whether the face-down card showed a lower rarity than the result has.</param>
    internal static string AnimationNameOf(int rarity, bool isCharacter, bool isNew, bool hidesRarity)
    {
        // Higher rarities have no animation of their own.
        int maxRarity = isCharacter ? 6 : 5;
        string kind = isCharacter ? "CutIn" : "ItemCutIn";
        if (!isNew) return $"Short_Time_{kind}";
        if (hidesRarity)
        {
            // These animations begin like rarity 3 and then reveal the true rarity, which is at least 5. An example is "Rare35_CutIn".
            int revealedRarity = Math.Clamp(rarity, 5, maxRarity);
            return $"Rare3{revealedRarity}_{kind}";
        }
        return rarity <= 2 ? $"Rare1_{kind}" : $"Rare{Math.Min(rarity, maxRarity)}_{kind}";
    }

    static async Routine StartAnimation(OnePictureAnimeImpl animation, Promise<Sprite?> picture)
    {
        await picture.Settled();
        if (picture.IsResolved)
            foreach (var image in animation.charaImage.Append(animation.shadowImage)) image.Sprite = picture.Value;
        animation.Object.Active = true;
    }

    async Routine PlayCharaVoice(dg.voice.set.Index voices, float waitTime)
    {
        await WaitTimeoutOrSkip(waitTime);
        if (detectSkip) return;
        var voiceSet = GameData.Instance.GetVoiceSetDataInfo(voices);
        if (voiceSet == null || voiceSet.GachaVoice == 0) return;
        var sound = GameData.Instance.GetSoundDataInfo((dg.sound.Index)voiceSet.GachaVoice);
        if (sound == null) return;
        // The file names of sounds are in a table of texts.
        var textId = (MESSAGE_MD_DATABASE_ASCII_SOUND)sound.SymbolId;
        voiceName = Words.Plain(new(textId));
        SoundSystem.Instance.PlayVoice(voiceName);
    }
}
