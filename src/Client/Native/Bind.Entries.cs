namespace Quorlane.Client.Native;

// The game core's entry points. Lengths are in bytes; records, texts and lists in byte arrays are those of DataExchangeByteMemoryStream.
public partial class Bind
{
    private static partial void Debug_SetExceptionThrow(Action<string> function);
    private static partial void WriteToKeyValueStore_SetFunction(Func<string, string, int> function);
    private static partial void ReadFromKeyValueStore_SetFunction(Func<string, int> function);
    private static partial int GetDataResourceRoot(byte[] buffer, int count);
    public static partial void Debug_Print(byte[] message);
    public static partial void Debug_Panic(byte[] message);

    /// <summary>Moves the core's time on, before it updates itself.</summary>
    public static partial void Time_Update(float fDeltaSecMain, float fDeltaSecGraphics);

    // Runs in dungeons. One can only be asked for once the core's scenes have started.
    public static partial bool MainFiber_IsStartedFiber();
    public static partial void MainFiber_GotoDungenonScene();
    public static partial void MainFiber_GotoSceneChangeIdle();
    public static partial bool MainFiber_IsSceneChangeIdle();
    public static partial bool MainFiber_IsSceneEnd();
    public static partial void MainFiber_ClearSceneEnd();
    public static partial int MainFiber_GetResultTestScene();
    /// <summary>How the run ended: the code in the low 15 bits, then whether a defeat costs something, then details.</summary>
    public static partial int MainFiber_GetResultDungeonScene();
    public static partial void MainFiber_ClearDungeonResultParameter();

    // The player's hands. Of the touches comes first their number, then each of them.
    public static partial bool Input_IsTouchEdge();
    public static partial bool Input_IsTouchRelease();
    public static partial bool Input_TouchCountToNative(int count);
    public static partial bool Input_TouchInfoToNative(int index, int fingerId, int phase, float deltaTime, float x, float y);
    public static partial void Input_MouseInfoToNative(bool bButton, bool bUpEdge, bool bDownEdge, float fPosX, float fPosY, float fWheel);
    public static partial void Input_RightMouseInfoToNative(bool bButton, bool bUpEdge, bool bDownEdge, float fPosX, float fPosY);
    public static partial void Input_SetPushButtonSymbol(byte[] names, int count);
    public static partial void Input_UpdatePadAndKeyboard(int value);
    public static partial void Input_BackKeyToNative(bool bButton);

    // The buttons around a dungeon: held or not.
    public static partial void DungeonMenu_SendNativeSteppingButtonTouch(bool bTouch);
    /// <param name="nTouch">0 released, 1 held, 2 locked.</param>
    public static partial void DungeonMenu_SendNativeAutoButtonTouch(int nTouch);
    public static partial void DungeonMenu_SendNativeAutoModeButtonTouch(bool bTouch);
    public static partial void DungeonMenu_SendNativeMenuButtonTouch(bool bTouch);
    public static partial void DungeonMenu_SendNativeTestMenuButtonTouch(bool bTouch);
    public static partial void DungeonMenu_SendNativeGridButtonTouch(bool bTouch);
    /// <param name="bTouch">The map is shown.</param>
    public static partial void DungeonMenu_SendNativeMapButtonTouch(bool bTouch);
    public static partial void DungeonMenu_SendNativeItemButtonTouch(bool bTouch);
    public static partial void DungeonMenu_SendNativeSkillButtonTouch(bool bTouch);
    public static partial void DungeonMenu_SendNativeRingButtonTouch(bool bTouch, float angle);
    public static partial void DungeonMenu_SendNativeCharaButtonTouch(bool bTouch, int charaNo);
    public static partial void DungeonMenu_SendNativeFootButtonTouch(bool bTouch);
    public static partial void DungeonMenu_SendNativeWhistleButtonTouch(bool bTouch);

    // Where things of the world are on the screen, and the other way round.
    public static partial bool DungeonMap_IsNativeDungeonMapScreenPositionRequest();
    public static partial void DungeonMap_SendNativeDungeonMapScreenPosition(byte[] positions, int size);
    /// <summary>Where the player wants to go who has tapped the map: to somebody, if there are models, or else to a place on the ground.</summary>
    public static partial void DungeonMap_SendNativeGoal(int[] controlIds, float x, float z);
    public static partial void DungeonMenu_SendNativeBalloonTouch();
    public static partial void DungeonMap_SetDrawOffset(float offsX, float offsY, float offsZ);
    public static partial float DungeonPuppet_RecvNativePlayerWorldPositionX();
    public static partial float DungeonPuppet_RecvNativePlayerWorldPositionZ();
    public static partial void DungeonPuppet_SendNativePlayerScreenPosition(float x, float y, float z);
    /// <summary>The ray under the touch; all 0 when there is none.</summary>
    public static partial void Collision_SendNativeRay(float originX, float originY, float originZ, float dirX, float dirY, float dirZ);
    /// <summary>Whose models that ray meets, the nearest first. Comes only with a touch.</summary>
    public static partial void Collision_SendNativeTouchedModels(int[] controlIds);
    /// <summary>Where that ray meets the ground.</summary>
    public static partial void Collision_SendNativeSimplePlaneHitPositionFromRay(bool bHit, float x, float y, float z);
    public static partial void Collision_SendNativeRightMouseRay(float originX, float originY, float originZ, float dirX, float dirY, float dirZ);
    public static partial void Collision_SendNativeSimplePlaneHitPositionFromRightMouseRay(bool bHit, float x, float y, float z);
    /// <param name="length">How many numbers there are.</param>
    public static partial void MainCamera_UpdateEngineFrustum(float[] frustum, int length);

    // Texts and tables.
    public static partial void TextPool_GetCommonText(int unitId, byte[] buffer, int length, int textType);
    public static partial int CreatureDatabase_GetGraphicsHashSymbol(uint hash);
    public static partial int ItemDatabase_GetGraphicsHashSymbol(uint hash);
    public static partial void Dungeon_GetBaseParameter(byte[] buffer, int length, int index);
    public static partial void WorldArea_GetBaseParameter(byte[] buffer, int length, int index);
    public static partial void World_GetBaseParameter(byte[] buffer, int length, int index);
    public static partial void SoundDatabase_GetSymbols(byte[] buffer, int length);
    /// <summary>A name that ends with 0; none when it begins with it.</summary>
    public static partial void Sound_GetVoiceBankNameFromCreatureIndex(byte[] buffer, int length, int index);

    // How far the story has come, as a number or as its label.
    private static partial void Dungeon_GetProgressSymbol(byte[] buffer, int length, int value);
    private static partial void Dungeon_GetCurrentProgressSymbol(byte[] buffer, int length);
    private static partial int Dungeon_GetProgressValue(byte[] label);
    public static partial int Dungeon_GetCurrentProgressValue();
    public static partial int Dungeon_NextUpdateMainScenarioProgress();
    /// <summary>The dungeon where the story goes on, or 0.</summary>
    public static partial int Dungeon_GetCurrentProgressDungeon(int mode);

    // How things look: one record by its hash, or the list of all hashes.
    public static partial void GraphicsDatabase_GetFileName(byte[] buffer, int length, int type, uint hash);
    public static partial void CharacterGraphicsDatabase_GetParameter(byte[] buffer, int length, uint hash);
    public static partial void CharacterGraphicsDatabase_GetShaderStatusParameter(byte[] buffer, int length, uint hash);
    public static partial void CharacterGraphicsDatabase_GetShaderStatusList(byte[] buffer, int length);
    public static partial void CharacterGraphicsDatabase_GetList(byte[] buffer, int length);
    public static partial void CharacterMotionGraphicsDatabase_GetAllParameter(byte[] buffer, int length);
    public static partial void MapGraphicsDatabase_GetParameter(byte[] buffer, int length, uint hash);
    public static partial void GimmickGraphicsDatabase_GetParameter(byte[] buffer, int length, uint hash);
    public static partial void GimmickGraphicsDatabase_GetDungeonGimmickList(byte[] buffer, int length);
    public static partial void EffectDatabase_GetParameter(byte[] buffer, int length, uint hash);
    public static partial void EffectDatabase_GetList(byte[] buffer, int length);
    public static partial void ManpuGraphicsDatabase_GetParameter(byte[] buffer, int length, uint hash);
    public static partial void ManpuGraphicsDatabase_GetList(byte[] buffer, int length);
    public static partial void EquipGraphicsDatabase_GetParameter(byte[] buffer, int length, uint hash);
    public static partial void EquipGraphicsDatabase_GetList(byte[] buffer, int length);
    public static partial void CameraGraphicsDatabase_GetParameter(byte[] buffer, int length, uint hash);
    public static partial void CameraGraphicsDatabase_GetAnimationParameter(byte[] buffer, int length, uint hash);
    /// <summary>Two lists of motions that are always loaded.</summary>
    public static partial int CommonMotionList_Load(byte[] buffer, int length);

    // Hints and how often each was shown.
    public static partial void HintDatabase_GetParameter(byte[] buffer, int length, uint hash);
    public static partial void HintDatabase_GetHashSymbolListFromTrigger(byte[] buffer, int length, uint triggerHash);
    public static partial bool HintManager_CanExecute(uint hash, bool bNoneCountCheck);
    public static partial void HintManager_AllClearFlag();
    public static partial void HintManager_AllOpenFlag();
    public static partial bool HintManager_UpdateFlag(uint hash);
    public static partial void HintManager_GetHintCounterList(byte[] buffer, int length);
    public static partial void HintManager_UpdateHintCounterList(byte[] buffer, int length);

    // What the core shows, and what becomes of it.
    private static partial void NativeController_EventCallback(int controlId, int eventKind, int eventType);
    public static partial void Fader_UpdateCallback(int pattern, float fNowSec, float fEndSec);
    /// <summary>Lends the core the room for what it draws over the world.</summary>
    public static partial int GL_SendBuffer(byte[] records, int recordsSize, byte[] vertices, int verticesSize, byte[] indexes, int indexesSize);
    /// <summary>How many words of such records there are.</summary>
    public static partial int GL_RecvSetCommandNum();
    /// <summary>Lends the core the room for its commands, until <see cref="DataCommand_EndToManagedCommandBuffer"/> tells how many words it wrote.</summary>
    public static partial void DataCommand_BeginToManagedCommandBuffer(uint[] buffer, int length);
    public static partial int DataCommand_EndToManagedCommandBuffer();
    /// <summary>Hands over what the client has to tell in this frame.</summary>
    public static partial void DataCommand_ManagedToNativeData(byte[] buffer, int bufferLength);
    /// <summary>The buffer has exactly the room that the texture takes.</summary>
    public static partial void LunetGraphics_CopyTextureImage(int controlId, byte[] buffer);
    public static partial void LunetGraphics_CallbackCreateNodeRenderMap(int controlId, byte[] buffer, int length);
    public static partial void LunetGraphics_CallbackCreateModelAnimation(int controlId, byte[] buffer, int length);
    public static partial void LunetGraphics_CallbackUpdateAnimation(int controlId, byte[] buffer, int length);

    // The core's own files, of which one at a time is open.
    public static partial void PremiumRF_Open(ulong fileId);
    public static partial void PremiumRF_OpenForBashFileId(ulong fileId);
    public static partial int PremiumRF_GetFileSize();
    public static partial void PremiumRF_Read(byte[] buffer);
    public static partial void PremiumRF_Close();
}
