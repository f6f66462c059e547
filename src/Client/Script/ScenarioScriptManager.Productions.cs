using System.Numerics;
using Quorlane.Client.Graphics;
using Quorlane.Client.lunet;
using Quorlane.Client.Story;

namespace Quorlane.Client.Script;

// The characters and backgrounds of the current scene, by the symbols that scripts use.
public sealed partial class ScenarioScriptManager
{
    const float ListenerBrightness = 0.5f;
    /// <summary>The distance to which a character is moved sideways to be outside the screen, in addition to the character's own width.</summary>
    const float OutOfPicture = 800;

    readonly Dictionary<string, DramaCharacter> characters = [];
    readonly Dictionary<string, BgSprite> backgrounds = [];
    readonly List<CharacterModel> figuresWithOwnColors = [];
    string activeTalker = "";

    public void RegisterProductionDramaCharacter(string actorSymbol, DramaCharacter obj) => characters.Add(actorSymbol, obj);
    public DramaCharacter? FindProductionDramaCharacter(string actorSymbol) => characters.GetValueOrDefault(actorSymbol);

    public void UnregisterProductionDramaCharacter(string actorSymbol)
    {
        if (characters.Remove(actorSymbol, out var found)) SpriteObject.Destroy(found);
    }

    public void AllUnregisterProductionDramaCharacter()
    {
        foreach (string symbol in characters.Keys.ToArray()) UnregisterProductionDramaCharacter(symbol);
    }

    /// <summary>If visible is true, shows only this character. If visible is false, shows all characters except this one.</summary>
    public void SetProductionDramaCharacterVisible(string actorSymbol, bool visible)
    {
        foreach (var (symbol, character) in characters)
        {
            bool isNamed = symbol == actorSymbol;
            character.TransformObject.Children[0].Active = isNamed == visible;
        }
    }

    /// <summary>Moves all characters except this one outside the screen.</summary>
    public void SetProductionDramaCharacterToOutArea(string remainingActor)
    {
        foreach (var (symbol, character) in characters)
        {
            if (symbol == remainingActor) continue;
            character.StopShake();
            var picture = character.TransformObject.Children[0];
            var pictureSize = picture.Rect!.Size;
            // Only x moves the character out of the picture. Any height would do.
            character.TransformObject.Position = new(pictureSize.X + OutOfPicture, pictureSize.Y, 0);
        }
    }

    public void SetProductionBg(string bgSymbol, BgSprite obj) => backgrounds.Add(bgSymbol, obj);
    public BgSprite? FindProductionDramaBg(string bgSymbol) => backgrounds.GetValueOrDefault(bgSymbol);

    public void ClearProductionBg(string bgSymbol)
    {
        if (backgrounds.Remove(bgSymbol, out var found)) found.Destroy();
    }

    public void AllClearProductionBg()
    {
        foreach (string symbol in backgrounds.Keys.ToArray()) ClearProductionBg(symbol);
    }

    /// <summary>Lets a 3D character keep its colours when <see cref="AllColorChange"/> tints all others.</summary>
    public void AddIgnoreColorList(CharacterModel frame) => figuresWithOwnColors.Add(frame);

    public void AllColorChange(Color c, float fSec)
    {
        if (figuresWithOwnColors.Count > 0) SceneObjectManager.Instance.BeginProductionAllColorChangeCharacterModel(figuresWithOwnColors);
        SceneObjectManager.Instance.AllColorChange(c, fSec);
    }

    public void ClearIgnoreColorList()
    {
        if (figuresWithOwnColors.Count > 0) SceneObjectManager.Instance.EndProductionAllColorChangeCharacterModel();
        figuresWithOwnColors.Clear();
    }

    /// <summary>Sets the current speaker. <see cref="Update"/> makes all other characters darker.</summary>
    public void SetActiveTalker(string stActorSymbol) => activeTalker = stActorSymbol;
    public string GetActiveTalker() => activeTalker;
    public void ClearActiveTalker() => activeTalker = "";

    /// <summary>Makes the speaker bright and the listeners darker, with a fade. Called once per frame.</summary>
    public void Update()
    {
        foreach (var (symbol, character) in characters)
        {
            // A moving character is always fully bright.
            if (character.IsMovePosition() || character.IsMoveScale())
            {
                character.SetBrightness(1);
                continue;
            }
            if (activeTalker == "" || !character.TalkerBrightnessMode || character.IsMoveBrightness()) continue;
            bool isSpeaker = symbol == activeTalker;
            float brightness = character.GetBrightness();
            if (isSpeaker && brightness < 1) character.MoveToBrightness(1, character.TalkerBrightnessSec);
            if (!isSpeaker && brightness > ListenerBrightness) character.MoveToBrightness(ListenerBrightness, character.TalkerBrightnessSec);
        }
    }
}
