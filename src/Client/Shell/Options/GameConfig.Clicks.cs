namespace Quorlane.Client.Shell;

// Handles the buttons in the rows of the settings.
public sealed partial class GameConfig
{
    const uint MinFavourite = 4, MaxFavourite = 5, CrystalStep = 10, MaxCrystals = 50;

    public void OnClickBGM() => AskVolume(Kind.SOUND_BGM);
    public void OnClickSE() => AskVolume(Kind.SOUND_SE);
    public void OnClickVoice() => AskVolume(Kind.SOUND_VOICE);
    public void OnClickGenralQuality() => Step(Kind.GENERAL_QUALITY, 3);
    public void OnClickGenralFavorite() => StepFavourite(Kind.GENERAL_FAVORITE);
    public void OnClickGenralFavoriteItem() => StepFavourite(Kind.GENERAL_FAVORITE_ITEM);
    public void OnClickDungeonCameraDir() => Step(Kind.DUNGEON_CAMERA_DIR, 3);
    public void OnClickOnOffBoss(Kind kind) => Step(kind, 3);
    public void OnClickOnOffAutoFloor(Kind kind) => Step(kind, 2);

    public void OnClickFavoriteCrystalCount()
    {
        uint next = readConfig(Kind.FAVORITE_CRYSTAL_COUNT) + CrystalStep;
        Change(Kind.FAVORITE_CRYSTAL_COUNT, next > MaxCrystals ? 0 : next);
    }

    public void OnClickOnOff(Kind kind)
    {
        writeConfig(kind, readConfig(kind) ^ 1);
        // When AUTO_STAIR changes, the game core also changes another option, so read all of them again.
        if (kind == Kind.AUTO_STAIR) Options.Refresh();
        updateConfig(kind);
        if (m_directParent != null) CheckGuideMask();
    }

    /// <summary>Selects one of the saved sets of party options.</summary>
    public void OnClickPresetButton(int no)
    {
        GameData.Instance.WriteGameOptionPage(no);
        Options.Refresh();
        UpdateRows();
        updatePartyPresetStatus();
    }

    void Step(Kind kind, uint count) => Change(kind, (readConfig(kind) + 1) % count);

    /// <summary>Switches the setting to its next value. The setting decides which new characters or items become favourites automatically.</summary>
    void StepFavourite(Kind kind)
    {
        uint value = readConfig(kind);
        uint next = 0;
        if (value < MinFavourite) next = MinFavourite;
        else if (value < MaxFavourite) next = value + 1;
        Change(kind, next);
    }

    void Change(Kind kind, uint value)
    {
        writeConfig(kind, value);
        updateConfig(kind);
    }

    /// <summary>Opens the dialog for a volume. The dialog itself already applies and saves each change while it is open.</summary>
    void AskVolume(Kind kind) => DialogSoundVolumeConfig.Open((int)kind, (int)readConfig(kind)).Done(answer =>
    {
        bool isConfirmed = answer[0] == 0;
        if (isConfirmed) Change(kind, (uint)answer[1]);
        else updateConfig(kind);
    });
}
