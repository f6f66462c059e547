using Quorlane.Client.Features.Presents;
using Quorlane.Client.Graphics;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Sound;
using Quorlane.Client.Ui;
using static Quorlane.Client.Features.Presents.UiaCacheInventory;
using static Quorlane.Records.dg.creature.CompositType;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Gacha;

// Opens the drawn cards. Each one plays an animation for its rarity. A card that looked less rare than it is shows its true rarity during the animation.
public sealed partial class GroundGachaLottery2
{
    const float SecondsBeforeVoice = 0.2f, SecondsBeforeUnveiling = 1.5f, SecondsBeforeLateVoice = 1.7f;

    OnePictureAnimeImpl? onePictureAnime;

    public SceneObject middlePosition_ { get; set; } = null!;

    /// <summary>Whether the player never had the character or item on the open card before.</summary>
    internal bool isFirstAcquisition { get; private set; } = true;
    internal string voiceName { get; private set; } = "";

    /// <summary>Whether the animation of the open card has ended. Also true if there is no animation.</summary>
    bool IsGetAnimationOver => onePictureAnime?.Get<Animator>() is not { Speed: not 0, NormalizedTime: < 1 };

    async Routine CreatureGetAnimation(int no, UiaCacheInventory cacheInventory)
    {
        var result = cacheInventory.Records[no];
        var character = new PartyStatus();
        var description = result.Character;
        character.ReadBaseParameter((dg.creature.Index)result.GetIndex(), 1);
        var film = Open(no, result, character.Name);
        film.areaIcon!.Sprite = IconManager.GetTerrainIcon(character.Terrain);
        film.classIcon!.Sprite = IconManager.GetClassIcon(character.classIndex);
        film.CharaRuby!.Text = UIUtility.GetReading(character.Name, character.NameRuby);
        film.classIcon.Object.Active = film.classIcon.Sprite != null;
        await Begin(film, IconManager.GetLargeImageCharacterDetailFullForDetail(character.OnePictureFileName, film.Object));
        bool hasVoice = (dg.creature.CompositType)description.CompositType is not (COMPOSIT_TYPE_LUCK or COMPOSIT_TYPE_EXPERIENCE or COMPOSIT_TYPE_BREAKTHROUGH);
        float secondsBeforeVoice = IsDisguised(no) ? SecondsBeforeLateVoice : SecondsBeforeVoice;
        if (isFirstAcquisition && hasVoice) Run(PlayCharaVoice((dg.voice.set.Index)description.VoiceSet, secondsBeforeVoice));
    }

    async Routine ItemGetAnimation(int no, UiaCacheInventory cacheInventory)
    {
        var item = new Item();
        item.ReadBaseParameterByIndex((int)cacheInventory.Records[no].GetIndex());
        var film = Open(no, cacheInventory.Records[no], item.Name);
        await Begin(film, IconManager.GetItemPicture(item.OnePictureImage, film.Object));
    }

    void CloseGetAnimation()
    {
        onePictureAnime?.Object.Destroy();
        onePictureAnime = null;
    }

    bool IsDisguised(int no) => (rarityUpFlag & 1 << no) != 0;

    OnePictureAnimeImpl Open(int no, CInventory result, string name)
    {
        isFirstAcquisition = result.FirstAcquisitionFlag;
        int rarity = Math.Max(result.Rarity, 1);
        string filmName = FilmOf(rarity, result.IsCharacter, isFirstAcquisition, IsDisguised(no));
        var filmObject = Layouts.Create($"character_get/{filmName}", middlePosition_);
        filmObject.Active = false;
        var film = filmObject.Get<OnePictureAnimeImpl>()!;
        film.backgroundImage.Color = Theme.Color($"rarity-{Math.Min(rarity, 7)}");
        foreach (var (i, star) in film.star.Index()) star.Active = i < rarity;
        var writer = FontOffscreenSystem.Instance;
        writer.RequestRenderString64(name);
        writer.RequestRenderString32(Words.Of(isFirstAcquisition ? GACHA_RESULT_NEW_MEMBER : GACHA_RESULT_EXIST_MEMBER));
        film.cutinUpperText.Sprite = writer.GetTexture64().Sprite;
        film.cutinLowerText.Sprite = writer.GetTexture32().Sprite;
        string fanfare = $"SE_SYS_GACHA_GET_RARE{Math.Min(rarity, 5)}";
        var sounds = filmObject.Get<AttachAnimatorSoundPlayer>()!;
        bool isUnveiledLater = isFirstAcquisition && IsDisguised(no);
        sounds.SetParameter(0, 0, isUnveiledLater ? "SE_SYS_GACHA_PAPER_OUT" : fanfare);
        if (isUnveiledLater) sounds.SetParameter(1, SecondsBeforeUnveiling, fanfare);
        onePictureAnime = film;
        return film;
    }

    /// <summary>
    /// Returns the name of the layout with the animation that opens a card. Each rarity has its own, but items of rarity 6 use that of rarity 5. Characters
    /// and items that the player had before get a short one.
    /// </summary>
    internal static string FilmOf(int rarity, bool isCharacter, bool isNew, bool isDisguised)
    {
        int maxRarity = isCharacter ? 6 : 5;
        string kind = isCharacter ? "CutIn" : "ItemCutIn";
        if (!isNew) return $"Short_Time_{kind}";
        // These animations begin like the one for rarity 3, and then reveal the true rarity.
        if (isDisguised) return $"Rare3{Math.Clamp(rarity, 5, maxRarity)}_{kind}";
        return rarity <= 2 ? $"Rare1_{kind}" : $"Rare{Math.Min(rarity, maxRarity)}_{kind}";
    }

    static async Routine Begin(OnePictureAnimeImpl film, Promise<Sprite?> picture)
    {
        await picture.Settled();
        if (picture.IsResolved)
            foreach (var image in film.charaImage.Append(film.shadowImage)) image.Sprite = picture.Value;
        film.Object.Active = true;
    }

    async Routine PlayCharaVoice(dg.voice.set.Index voices, float waitTime)
    {
        await WaitTimeoutOrSkip(waitTime);
        if (detectSkip) return;
        var voiceSet = GameData.Instance.GetVoiceSetDataInfo(voices);
        if (voiceSet == null || voiceSet.GachaVoice == 0) return;
        var sound = GameData.Instance.GetSoundDataInfo((dg.sound.Index)voiceSet.GachaVoice);
        if (sound == null) return;
        voiceName = Words.Plain(new((MESSAGE_MD_DATABASE_ASCII_SOUND)sound.SymbolId));
        SoundSystem.Instance.PlayVoice(voiceName);
    }
}
