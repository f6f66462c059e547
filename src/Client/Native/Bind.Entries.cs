namespace Quorlane.Client.Native;

// The entry points of the game core. Byte arrays have the format of DataExchangeByteMemoryStream.
public partial class Bind
{
    private static partial void Debug_SetExceptionThrow(Action<string> function);
    private static partial void WriteToKeyValueStore_SetFunction(Func<string, string, int> function);
    private static partial void ReadFromKeyValueStore_SetFunction(Func<string, int> function);
    private static partial int GetDataResourceRoot(byte[] buffer, int count);
    public static partial void Debug_Print(byte[] message);
    public static partial void Debug_Panic(byte[] message);

    /// <summary>Advances the time of the game core. Called before each update of the core.</summary>
    public static partial void Time_Update(float fDeltaSecMain, float fDeltaSecGraphics);

    // Functions that start and end a run. The client can start a run as soon as the first function returns true.
    public static partial bool MainFiber_IsStartedFiber();
    public static partial void MainFiber_GotoDungenonScene();
    public static partial void MainFiber_GotoSceneChangeIdle();
    public static partial bool MainFiber_IsSceneChangeIdle();
    public static partial bool MainFiber_IsSceneEnd();
    public static partial void MainFiber_ClearSceneEnd();
    public static partial int MainFiber_GetResultTestScene();
    /// <summary>Returns 1 if the run has ended, otherwise 0.</summary>
    public static partial int MainFiber_GetResultDungeonScene();
    public static partial void MainFiber_ClearDungeonResultParameter();

    // Functions for touches, the mouse and the keyboard. The client first sends the number of touches, and then each touch.
    public static partial bool Input_IsTouchEdge();
    public static partial bool Input_IsTouchRelease();
    public static partial bool Input_TouchCountToNative(int count);
    public static partial bool Input_TouchInfoToNative(int index, int fingerId, int phase, float deltaTime, float x, float y);
    public static partial void Input_MouseInfoToNative(bool bButton, bool bUpEdge, bool bDownEdge, float fPosX, float fPosY, float fWheel);
    public static partial void Input_RightMouseInfoToNative(bool bButton, bool bUpEdge, bool bDownEdge, float fPosX, float fPosY);
    public static partial void Input_SetPushButtonSymbol(byte[] names, int count);
    public static partial void Input_UpdatePadAndKeyboard(int value);
    public static partial void Input_BackKeyToNative(bool bButton);

    // The buttons on the screen of a run. Each method tells the core whether the player is holding the button.
    public static partial void DungeonMenu_SendNativeSteppingButtonTouch(bool bTouch);
    /// <param name="nTouch">0 if the button is released, 1 if the player holds the button, 2 if it stays on although the player does not hold it.</param>
    public static partial void DungeonMenu_SendNativeAutoButtonTouch(int nTouch);
    public static partial void DungeonMenu_SendNativeAutoModeButtonTouch(bool bTouch);
    public static partial void DungeonMenu_SendNativeMenuButtonTouch(bool bTouch);
    public static partial void DungeonMenu_SendNativeTestMenuButtonTouch(bool bTouch);
    public static partial void DungeonMenu_SendNativeGridButtonTouch(bool bTouch);
    /// <param name="bTouch">Whether the player has just switched the map on, and not off.</param>
    public static partial void DungeonMenu_SendNativeMapButtonTouch(bool bTouch);
    public static partial void DungeonMenu_SendNativeItemButtonTouch(bool bTouch);
    public static partial void DungeonMenu_SendNativeSkillButtonTouch(bool bTouch);
    public static partial void DungeonMenu_SendNativeRingButtonTouch(bool bTouch, float angle);
    public static partial void DungeonMenu_SendNativeCharaButtonTouch(bool bTouch, int charaNo);
    public static partial void DungeonMenu_SendNativeFootButtonTouch(bool bTouch);
    public static partial void DungeonMenu_SendNativeWhistleButtonTouch(bool bTouch);

    // Functions that exchange positions. The core knows positions in the world, and the client knows where they are on the screen.
    public static partial bool DungeonMap_IsNativeDungeonMapScreenPositionRequest();
    public static partial void DungeonMap_SendNativeDungeonMapScreenPosition(byte[] positions, int size);
    /// <summary>Sends the party to the point of the ground that the player has tapped on the map.</summary>
    /// <param name="controlIds">The models under the player's finger. If one of them is a being, the party goes there instead.</param>
    public static partial void DungeonMap_SendNativeGoal(int[] controlIds, float x, float z);
    public static partial void DungeonMenu_SendNativeBalloonTouch();
    public static partial void DungeonMap_SetDrawOffset(float offsX, float offsY, float offsZ);
    public static partial float DungeonPuppet_RecvNativePlayerWorldPositionX();
    public static partial float DungeonPuppet_RecvNativePlayerWorldPositionZ();
    public static partial void DungeonPuppet_SendNativePlayerScreenPosition(float x, float y, float z);
    /// <summary>Tells the core the ray from the camera through the touched point; all 0 if the player does not touch the screen.</summary>
    public static partial void Collision_SendNativeRay(float originX, float originY, float originZ, float dirX, float dirY, float dirZ);
    /// <summary>Tells the core which models are under the player's finger, the nearest first.</summary>
    public static partial void Collision_SendNativeTouchedModels(int[] controlIds);
    /// <summary>Tells the core which point of the ground is under the player's finger.</summary>
    public static partial void Collision_SendNativeSimplePlaneHitPositionFromRay(bool bHit, float x, float y, float z);
    public static partial void Collision_SendNativeRightMouseRay(float originX, float originY, float originZ, float dirX, float dirY, float dirZ);
    public static partial void Collision_SendNativeSimplePlaneHitPositionFromRightMouseRay(bool bHit, float x, float y, float z);
    /// <param name="length">The number of values in the array.</param>
    public static partial void MainCamera_UpdateEngineFrustum(float[] frustum, int length);

    // Functions that read texts and tables.
    public static partial void TextPool_GetCommonText(int unitId, byte[] buffer, int length, int textType);
    public static partial int CreatureDatabase_GetGraphicsHashSymbol(uint hash);
    public static partial int ItemDatabase_GetGraphicsHashSymbol(uint hash);
    public static partial void Dungeon_GetBaseParameter(byte[] buffer, int length, int index);
    public static partial void WorldArea_GetBaseParameter(byte[] buffer, int length, int index);
    public static partial void World_GetBaseParameter(byte[] buffer, int length, int index);
    public static partial void SoundDatabase_GetSymbols(byte[] buffer, int length);
    /// <summary>Writes the name of a character's sound bank, followed by a 0. If the first byte is 0, the character has no voice.</summary>
    public static partial void Sound_GetVoiceBankNameFromCreatureIndex(byte[] buffer, int length, int index);

    // Functions for the progress of the main story, as a number or as a label.
    private static partial void Dungeon_GetProgressSymbol(byte[] buffer, int length, int value);
    private static partial void Dungeon_GetCurrentProgressSymbol(byte[] buffer, int length);
    private static partial int Dungeon_GetProgressValue(byte[] label);
    public static partial int Dungeon_GetCurrentProgressValue();
    public static partial int Dungeon_NextUpdateMainScenarioProgress();
    /// <summary>Returns the dungeon in which the story continues; 0 if there is none.</summary>
    public static partial int Dungeon_GetCurrentProgressDungeon(int mode);

    // Functions that look up models, effects and other graphics. They write what they find, such as a file name, into the buffer.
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
    /// <summary>Writes the names of the bundles whose animations always stay loaded. A second list follows, which is always empty.</summary>
    public static partial int CommonMotionList_Load(byte[] buffer, int length);

    // Functions for hints, and for how often the player has seen each hint.
    public static partial void HintDatabase_GetParameter(byte[] buffer, int length, uint hash);
    public static partial void HintDatabase_GetHashSymbolListFromTrigger(byte[] buffer, int length, uint triggerHash);
    public static partial bool HintManager_CanExecute(uint hash, bool bNoneCountCheck);
    public static partial void HintManager_AllClearFlag();
    public static partial void HintManager_AllOpenFlag();
    public static partial bool HintManager_UpdateFlag(uint hash);
    public static partial void HintManager_GetHintCounterList(byte[] buffer, int length);
    public static partial void HintManager_UpdateHintCounterList(byte[] buffer, int length);

    // The exchange in each frame: the core sends commands for the display, and the client sends events.
    private static partial void NativeController_EventCallback(int controlId, int eventKind, int eventType);
    public static partial void Fader_UpdateCallback(int pattern, float fNowSec, float fEndSec);
    /// <summary>Gives the core the buffers for the 2D graphics that it draws on top of the 3D world.</summary>
    public static partial int GL_SendBuffer(byte[] records, int recordsSize, byte[] vertices, int verticesSize, byte[] indexes, int indexesSize);
    /// <summary>Returns how many 32-bit words the core has written into the records buffer for its 2D graphics.</summary>
    public static partial int GL_RecvSetCommandNum();
    /// <summary>Gives the core a buffer into which it writes commands until <see cref="DataCommand_EndToManagedCommandBuffer"/> is called.</summary>
    public static partial void DataCommand_BeginToManagedCommandBuffer(uint[] buffer, int length);
    /// <summary>Returns how many 32-bit words the core has written into the buffer for commands.</summary>
    public static partial int DataCommand_EndToManagedCommandBuffer();
    /// <summary>Sends the core all events that the client has collected in this frame.</summary>
    public static partial void DataCommand_ManagedToNativeData(byte[] buffer, int bufferLength);
    /// <summary>Copies the pixels of a texture. The buffer must have exactly the size of the texture.</summary>
    public static partial void LunetGraphics_CopyTextureImage(int controlId, byte[] buffer);
    public static partial void LunetGraphics_CallbackCreateNodeRenderMap(int controlId, byte[] buffer, int length);
    public static partial void LunetGraphics_CallbackCreateModelAnimation(int controlId, byte[] buffer, int length);
    public static partial void LunetGraphics_CallbackUpdateAnimation(int controlId, byte[] buffer, int length);

    // Functions that read the files of the game core. Only one file can be open at a time.
    public static partial void PremiumRF_Open(ulong fileId);
    public static partial void PremiumRF_OpenForBashFileId(ulong fileId);
    public static partial int PremiumRF_GetFileSize();
    public static partial void PremiumRF_Read(byte[] buffer);
    public static partial void PremiumRF_Close();
}
