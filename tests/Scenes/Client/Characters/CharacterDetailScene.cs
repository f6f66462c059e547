/*
 * Shows the details of a character in three situations: at home with its skills and profile, in a
 * dungeon with bad conditions, and as a stranger whose data is made up here. The first two go
 * through GroundCharacterDetailBase.Open and must be closed before the next begins. The third
 * builds the screen from its layout and starts it with a FrameOption, as a frame of the hub.
 * Detail finds whichever screen is there at the moment.
 */
using Quorlane.Client;
using Quorlane.Client.Characters;
using Quorlane.Client.Hub;
using Quorlane.Engine;
using Quorlane.GameCore;

namespace Quorlane.TestScenes;

/// <summary>Shows the details of a character, first over another screen and then as a screen of the hub.</summary>
sealed class CharacterDetailScene : PlayerScene
{
    /// <summary>
    /// Searched for on each use, because the scene opens several screens and a kept reference would
    /// point to an old one.
    /// </summary>
    static GroundCharacterDetailBase Detail => Scenes.FindComponent<GroundCharacterDetailBase>()!;
    static PartyStatus Minato => GameData.Instance.GetPartyWarehouse()[0];

    protected override void Open()
    {
        base.Open();
        Layouts.Create("hub/Background", Canvas)!.Get<GroundMainBackground>()!.SetOpt(new() { Background = FrameBackgroundType.Character });
        // Changes the core first; the next line then reads the status again, so that the character
        // on the screen has these levels.
        EntryPoints.Core.Player.Progress.ClassLevels[(int)Minato.classIndex] = 0b1110;
        Minato.readStatusByUniqueIdOfBase(Minato.GetUniqueId());
        // Gives the screen the numbers of the whole warehouse along with the character it starts
        // with.
        GroundCharacterDetailBase.Open(Minato, new() { UniqueIds = [.. GameData.Instance.GetPartyWarehouse().Select(one => one.GetUniqueId())] });
    }

    public CharacterDetailScene()
    {
        Until("it is open", () => GroundCharacterDetailBase.IsOpen);
        Wait(0.4f);
        Tap("Marks/Lock");
        Check("the character is locked", () => Minato.Lock);
        Wait(0.3f);
        Look("locked");
        Tap("Tab2/Disable");
        Tap("Own/Lasting/Icon");
        Wait(0.3f);
        Look("skill");
        Tap("Own/Rank/Icon");
        // The explanation of the first skill is still open when the second is tapped. The tap must
        // not merely close it, but open the one for the last of the character's own skills.
        Check("a tap beside the explanation explains what it meets", () => Find("Explanation/RootLayout").Active && Detail.Skills.OwnSkills.Skills[^1].skillThumbnail_.Active);
        // The default is position zero, the end of the list where the last skills are.
        Do("look at the last skills", () => Detail.Skills.Scroll.NormalizedPosition = default);
        Wait(0.3f);
        Look("learnt and worn");
        Tap("Tab4/Disable");
        Wait(0.3f);
        Look("profile");
        Tap("Tab1/Disable");
        Tap("PictureButton");
        Wait(0.4f);
        Look("picture");
        // Two taps are needed: the first leaves the picture, the second the whole screen.
        Tap("BackButton");
        Tap("BackButton");
        Until("it has gone", () => !GroundCharacterDetailBase.IsOpen);
        Do("look at somebody in trouble", ShowTrouble);
        Until("it is open", () => GroundCharacterDetailBase.IsOpen);
        Wait(0.4f);
        Tap("Tab3/Disable");
        Tap("Icons/First/Icon");
        Wait(0.3f);
        Look("in trouble");
        Tap("BackButton");
        Until("it has gone", () => !GroundCharacterDetailBase.IsOpen);
        Do("ask the hub for a stranger", ShowStranger);
        Wait(0.3f);
        // The earlier screens have gone by now, so Detail finds the one that ShowStranger made.
        Check("nobody can lock a stranger", () => !Detail.Portrait.LockButton.Active);
    }

    /// <summary>
    /// Builds a separate status from dungeon data, so the character in the warehouse stays healthy.
    /// It borrows that character's index and number, and the three conditions fill the first three
    /// slots as bytes.
    /// </summary>
    static void ShowTrouble()
    {
        var who = new PartyStatus();
        var now = new KorvoCreatureAttrParameterInDungeon { index = (uint)Minato.GetCreatureIndex(), XID = (uint)Minato.GetUniqueId() };
        now.badStatus[0] = (byte)dg.status.Index.POISON;
        now.badStatus[1] = (byte)dg.status.Index.SLEEP;
        now.badStatus[2] = (byte)dg.status.Index.CONFUSION;
        who.readFromKorvoCreatureAttrParameterOnDungeon(now);
        GroundCharacterDetailBase.Open(who, new() { IsInDungeon = true });
    }

    /// <summary>
    /// The stranger has the same kind of creature but is not taken from the warehouse, and the
    /// query gives 0 as its number.
    /// </summary>
    void ShowStranger()
    {
        var stranger = new PartyStatus();
        stranger.ReadBaseParameter(Minato.GetCreatureIndex(), 30);
        var option = new FrameOption { Param = new object?[] { stranger, null }, UriParam = GroundMain.ParseQuery("?UniqueId=0?oldFrameName=charaThumbnail?viewState=othermax") };
        Layouts.Create("menu/CharcterDetailBase", Canvas)!.Get<GroundCharacterDetailBase>()!.OnStartFrame(option);
        // The header comes last: the option is made without captions, and they are read from it
        // after OnStartFrame has received it.
        var header = Layouts.Create("hub/Header", Canvas)!.Get<GroundMainHeader>()!;
        header.SetType(option);
        header.SetCaption(option.Caption, option.Subcaption);
    }
}
