/*
 * Tests the figures of a dungeon: how light, skills and ghosts change their look, which clips and
 * faces their movements choose, and what lies below, above or in front of them. Most tests make a
 * figure with `Create`, change it through the calls that the game core uses, let frames pass so
 * that the change takes effect, and then read the scene objects. `Strength`, `Light`, `Face` and
 * `Signs` turn these objects into values that can be compared. Ends of cut-ins arrive through
 * `OnCoreCall` as notes, and `TakeNotes` gives them back in their order, mixed with the notes of
 * the test itself.
 */
using Quorlane.Client.Graphics;
using Quorlane.Client.Shell;
using Quorlane.Client.lunet;
using Quorlane.Client.lunet.graphics;
using Quorlane.Engine;
using Quorlane.GameCore.Data;
using Quorlane.GameCore.Presentation;
using Spot = Quorlane.Client.lunet.graphics.NormalModel.SpotDependentType;

namespace Quorlane.Tests;

/// <summary>Tests how the client shows characters and monsters in dungeons.</summary>
public sealed class CharacterModelTests : GameTest
{
    public CharacterModelTests() => EnterGame();

    /// <summary>Records the ends of cut-ins, which the client reports to the game core.</summary>
    protected override object? OnCoreCall(string name, object?[] arguments)
    {
        // Other calls of the client get null as their answer. Of the buffer, only as many bytes
        // count as the second argument says, so the rest must be cut off before the events are
        // read.
        if (name != nameof(Client.Native.Bind.DataCommand_ManagedToNativeData)) return null;
        foreach (var told in ClientEvent.Read(((byte[])arguments[0]!)[..(int)arguments[1]!]))
            if (told.What == ToNativeCommand.CUTIN__FINISHED) AddNote($"end of {told.Values[0]}");
        return null;
    }

    /// <summary>
    /// Models are found by the checksum of their name. The id must differ between figures of one
    /// test, and it is also the number that the end of a cut-in reports.
    /// </summary>
    static CharacterModel Create(string who, int id = 1) =>
        CharacterModel.CreateFromNative(id, 0, Crc32.Of(who), NormalModel.MarkerType.CIRCLE, CharacterModel.BuildMode.DUNGEON);

    /// <summary>
    /// Reads the fourth component of "_Visible" from the first part of the body. A part without
    /// this override counts as fully visible, which gives 1.
    /// </summary>
    static float Strength(CharacterModel model) => model.ModelObject.GetBelow<MeshRenderer>().First().Overrides?.Find<System.Numerics.Vector4>("_Visible")?.W ?? 1;

    /// <summary>The light reaches two cells. `x` is the distance of the figure from its middle.</summary>
    [Theory]
    [InlineData("minato", 0, null, true, 1)]
    [InlineData("minato", 9, null, true, 0.25f)]
    [InlineData("minato", 9, Spot.NONE, true, 1)]
    [InlineData("slime", 0, null, true, 1)]
    [InlineData("slime", 9, null, false, 0.25f)]
    [InlineData("slime", 9, Spot.COLOR, true, 0.25f)]
    public void The_dark_takes_color_from_friends_and_hides_monsters(string who, float x, Spot? dependent, bool isSeen, float strength)
    {
        SpotView.Instance.SetVisible(true);
        SpotView.Instance.SetSpotType((int)SpotView.Type.ROAD);
        SpotView.Instance.SetTargetPosition(0, 0, 0);
        var model = Create(who);
        model.SetSpotJudgePosition(new(x, 0, 0));
        // Frames pass before the type changes, so the figure has already reacted to the dark in
        // its default way. The new type must undo this: at distance 9, a slime is hidden at first,
        // and with `Spot.COLOR` it is seen again at a strength of 0.25.
        Frames();
        if (dependent is { } type) model.SetSpotDependent(type);
        Frames();
        Assert.Equal((isSeen, !isSeen, strength), (model.IsVisibled, model.IsSpotVisibleOff, Strength(model)));
        // Back in the light, each figure must recover completely, whatever type it has.
        model.SetSpotJudgePosition(default);
        Frames();
        Assert.Equal((true, false, 1), (model.IsVisibled, model.IsSpotVisibleOff, Strength(model)));
    }

    [Fact]
    public void A_circle_lies_below_whoever_is_seen()
    {
        var model = Create("minato");
        model.SetPosition(2, 1, 3);
        model.ChangeMarker(3, 2, 1);
        // The second marker must replace the first one. Otherwise `Assert.Single` below finds two
        // circles.
        model.ChangeMarker(1, 2, 1);
        Frames();
        var circle = Assert.Single(SceneObjectManager.Instance.Root.Children, child => child.Name.EndsWith("CircleShadow"));
        // The circle stays on the ground at height 0 although the figure is at height 1. It is
        // inactive because nobody has asked for it yet.
        Assert.Equal(("PlayerCircleShadow", new(2, 0, 3), new(2), false), (circle.Name, circle.Position, circle.Scale, circle.Active));
        foreach (var (wants, isSeen) in new[] { (true, true), (true, false), (false, true) })
        {
            model.SetMarkerVisible(wants);
            model.SetVisible(isSeen, false);
            Frames();
            Assert.Equal(wants && isSeen, circle.Active);
        }
        // The circle is a child of the scene root and not of the figure, so it does not vanish by
        // itself with the figure's objects. The model has to remove it.
        Frame.Destroy(model);
        Frames();
        Assert.False(circle.IsAlive);
    }

    /// <summary>Shows a character that the skill names, another character, and a floor.</summary>
    [Theory]
    [InlineData(1, 1, 1, true)]
    [InlineData(0.5f, 1, 0.5f, true)]
    [InlineData(0, 1, 0, false)]
    public void A_staged_skill_darkens_the_floor_and_all_but_those_it_names(float light, float named, float others, bool isSeen)
    {
        var actor = Create("minato", 1);
        var other = Create("akari", 2);
        var floor = MapModel.CreateFromNative(3, Crc32.Of("terrain_city1"));
        var all = SceneObjectManager.Instance;
        // Only the actor is named here, so it keeps its light of 1 while the other character and
        // the floor take the new color. With a light of 0 these two are not just black but
        // invisible.
        all.BeginProductionAllColorChangeCharacterModel([actor]);
        all.AllColorChange(new(light, light, light), 0);
        Frames();
        Assert.Equal((named, others), (Light(actor.ModelObject), Light(other.ModelObject)));
        Assert.Equal((true, isSeen, isSeen), (actor.IsVisibled, other.IsVisibled, floor.IsVisibled));
        Assert.Equal(others, Light(floor.ModelObject));
        // This alone must bring the other character back to full light, as the color of the scene
        // is still dark at this point. The floor is checked only after the color is white again.
        all.EndProductionAllColorChangeCharacterModel();
        Frames();
        Assert.Equal((true, 1), (other.IsVisibled, Light(other.ModelObject)));
        all.AllColorChange(Color.White, 0);
        floor.SetMaterialBaseColor(0.25f, 0.25f, 0.25f, 1);
        Frames();
        Assert.Equal((true, 0.25f), (floor.IsVisibled, Light(floor.ModelObject)));

        // An override of the part wins over the value of its material. If neither has "_Visible",
        // the light counts as 1.
        static float Light(SceneObject thing) => thing.GetBelow<MeshRenderer>().First() is var part
            && (part.Overrides?.Find<System.Numerics.Vector4>("_Visible") ?? part.Material!.Values.Find<System.Numerics.Vector4>("_Visible")) is { } color ? color.X : 1;
    }

    /// <summary>
    /// Collects the visible signs of the whole scene, so the figure under test must be the only one
    /// that has signs.
    /// </summary>
    static string Signs(CharacterModel model) => string.Join(' ', SceneObjectManager.Instance.GetObjectList<ManpuModel>()
        .Where(sign => sign.IsVisible).Select(sign => sign.ModelObject.GetBelow<ParticleEmitter>().First().Sprite?.Name));

    [Theory]
    [InlineData("minato")]
    [InlineData("kingslime")]
    [InlineData("wolf")]
    [InlineData("irongolem")]
    public void Signs_are_beside_a_body_and_not_in_it(string who)
    {
        var model = Create(who);
        var room = Models.BoundsOf(model.ModelObject);
        // The tolerance lets the sign point lie at most 0.01 below the top of the body and 0.1
        // above it.
        Assert.InRange(model.GetBonePosition("EX_SP1").Y, room.Max.Y - 0.01f, room.Max.Y + 0.1f);
        // The figure stands at the origin, so half its width reaches from the middle to the side.
        // A hand must be at least half of that way out.
        Assert.InRange(MathF.Abs(model.GetBonePosition("PT_L_Hand").X), room.Size.X / 4, room.Size.X);
    }

    [Fact]
    public void What_cannot_be_made_is_not_there()
    {
        // The creation fails with an exception, and it must not leave a half-made figure in the
        // list.
        Assert.Throws<ArgumentException>(() => Create("minato", 70000));
        Assert.Empty(SceneObjectManager.Instance.GetCharacterModelList());
    }

    [Fact]
    public void Signs_of_statuses_take_turns()
    {
        var model = Create("minato");
        // The status added last is seen at once. "fuse" is added twice but gets only one turn in
        // each round: fuse, sleep, poison, fuse.
        foreach (string status in new[] { "sleep", "poison", "fuse", "fuse" }) model.AddManpu(Crc32.Of(status));
        AddNote(Signs(model));
        for (int i = 0; i < 3; i++) Turn();
        // One removal for each time that it was added. After that, only sleep and poison take
        // turns.
        model.RemoveManpu(Crc32.Of("fuse"));
        model.RemoveManpu(Crc32.Of("fuse"));
        Turn();
        model.RemoveManpu(Crc32.Of("poison"));
        Turn();
        model.SetManpuVisible(false);
        Turn();
        Assert.Equal("fuse sleep poison fuse poison sleep ", TakeNotes());

        void Turn()
        {
            // A sign stays for about two seconds, so slightly more time than that brings exactly
            // one change.
            Frames((int)(2.05f / FrameTime));
            AddNote(Signs(model));
        }
    }

    [Theory]
    [InlineData(0x10, true, "")]
    [InlineData(0x01, false, "TurnPrep")]
    [InlineData(0x02, true, "PartyTurnDouble")]
    [InlineData(0x12, false, "TurnAction")]
    public void Marks_on_the_ground_warn_of_turns(int state, bool isParty, string mark)
    {
        var model = Create("minato");
        model.SetMarkerVisible(true);
        // Sets a first mark, which the state below must replace or, as 0x10 does, remove.
        model.SetTurnMarkerFromNativeState(0x01, true);
        model.SetTurnMarkerFromNativeState(state, isParty);
        Frames();
        // This query runs anew at each use. So the last assertion sees the scene after the cut
        // production has begun, and not the marks found before.
        var seen = SceneObjectManager.Instance.Root.Children.Where(child => child.Active && child != model.TransformObject);
        Assert.Equal(mark, string.Join(' ', seen.Select(child => child.Name)));
        SceneObjectManager.Instance.SetAllCutProduction(true);
        Frames();
        Assert.Empty(seen);
    }

    /// <summary>`course` lists what happens: whether the cut-in is visible after some time, and when the game core hears of its end.</summary>
    [Theory]
    [InlineData("minato", true, "shown, end of 7, gone, gone")]
    [InlineData("minato", false, "shown, end of 7, shown, gone")]
    [InlineData("slime", true, "end of 7, gone, gone, gone")]
    public void The_core_hears_once_that_a_cut_in_is_over(string who, bool deletes, string course)
    {
        var model = Create(who, 7);
        model.PlayCutin("ミナト", "灯", deletes);
        // The times add up, so the checks happen after 0.5, 1.5 and 11.5 seconds. With `deletes`,
        // the cut-in is gone at the second check. Without it, it is still there then, though its
        // end has been told, and gone at the third.
        foreach (float seconds in new[] { 0.5f, 1, 10 })
        {
            Frames((int)(seconds / FrameTime));
            AddNote(Scenes.FindObject("CutIn") == null ? "gone" : "shown");
        }
        Assert.Equal(course.Replace(",", ""), TakeNotes());

        model.PlayCutin("ミナト", "灯", deletes);
        // Ending a cut-in early must also tell the core, and the second removal must not tell it
        // again.
        model.RemoveCutin();
        model.RemoveCutin();
        Frames(2);
        Assert.Equal("end of 7", TakeNotes());
    }

    /// <summary>`things` lists what the figure gets into its hands, one after another. "-" empties a hand.</summary>
    [Theory]
    [InlineData("", "attack")]
    [InlineData("swd01", "attack_swd")]
    [InlineData("swd01 pol02", "attack_pol")]
    [InlineData("shd01", "attack_shd")]
    [InlineData("shd01 swd01", "attack_w11")]
    [InlineData("shd01 swd01 -", "attack_shd")]
    public void Whoever_holds_something_moves_accordingly(string things, string movement)
    {
        var model = Create("minato");
        // The movement is set before the figure gets anything. The clip must therefore fit what
        // the hands hold when `PlayAnimation` runs. In "shd01 swd01 -", the last step takes away
        // only the sword, and "attack_shd" remains.
        model.SetCurrentAnimation("bd", "attack", false, 0);
        foreach (string thing in things.Split(' ', StringSplitOptions.RemoveEmptyEntries)) model.SetEquip(thing == "-" ? 0 : Crc32.Of(thing));
        Frames();
        model.PlayAnimation("bd");
        var player = Assert.Single(model.ModelObject.GetBelow<ClipPlayer>());
        Assert.True(player.IsPlaying("bd_" + movement));
        // While the figure sleeps, the things in its hands are hidden, which shows as inactive
        // parts. An attack must bring them back. With empty hands nothing is ever hidden.
        foreach (var (doing, isEmpty) in new[] { ("sleeploop", things != ""), ("attack", false) })
        {
            model.SetCurrentAnimation("bd", doing, false, 0);
            model.PlayAnimation("bd");
            Frames();
            Assert.Equal(isEmpty, model.ModelObject.GetBelow<MeshRenderer>().Any(part => !part.Object.ActiveInTree));
        }
    }

    [Theory]
    [InlineData("", 0.2f, true)]
    [InlineData("swd01", 0.2f, true)]
    [InlineData("", 3, false)]
    public void A_movement_plays_until_its_end(string thing, float seconds, bool isPlaying)
    {
        var model = Create("minato");
        if (thing != "") model.SetEquip(Crc32.Of(thing));
        model.SetCurrentAnimation("bd", "damage", false, 0);
        model.PlayAnimation("bd");
        Frames((int)(seconds / FrameTime));
        // The question uses the plain name of the movement, even when a sword makes the figure
        // play another clip for it.
        Assert.Equal((isPlaying, false), (model.AnimationController.IsPlayAnimation("bd", "damage"), model.AnimationController.IsPlayAnimation("bd", "attack")));
    }

    /// <summary>
    /// The last component is the vertical offset in the texture, so the faces have the values 0,
    /// 0.25, 0.5 and 0.75. Without an override, it is 0, the calm face.
    /// </summary>
    static System.Numerics.Vector4 Face(CharacterModel model) =>
        model.ModelObject.GetBelow<MeshRenderer>().First().Overrides?.Find<System.Numerics.Vector4>("_MainTex_ST") ?? new(1, 1, 0, 0);

    /// <summary>The four quarters of the texture are faces. The first one is calm, and the third one has closed eyes.</summary>
    [Theory]
    [InlineData("damage", 0.25f)]
    [InlineData("sleeploop", 0.5f)]
    [InlineData("victory", 0.75f)]
    public void A_movement_changes_the_face(string movement, float part)
    {
        var model = Create("minato");
        model.SetCurrentAnimation("bd", movement, true, 0);
        model.PlayAnimation("bd");
        Frames((int)(5 / FrameTime));
        Assert.Equal(part, Face(model).W);
        model.SetCurrentAnimation("bd", "wait00", true, 0);
        model.PlayAnimation("bd");
        Frames();
        Assert.Equal(0, Face(model).W);

        // Somebody who waits blinks now and then. Looking at the face after each step for five
        // seconds must find the calm face and the closed eyes, and no other. The set has no order
        // of its own, so it is sorted for the comparison.
        var seen = new HashSet<float>();
        for (int i = 0; i < 5 / FrameTime; i++)
        {
            Frames();
            seen.Add(Face(model).W);
        }
        Assert.Equal([0, 0.5f], seen.Order());
    }

    [Theory]
    [InlineData("", "wait00", "wait00_z")]
    [InlineData("swd01", "walk", "walk_swd_z")]
    [InlineData("", "attack", "attack_z")]
    [InlineData("pol01", "damage", "damage_pol_z")]
    [InlineData("", "deadloop", "deadloop")]
    public void The_undead_move_in_their_own_way(string thing, string movement, string expected)
    {
        var model = Create("minato");
        model.AnimationController.WaitWalkShake = false;
        if (thing != "") model.SetEquip(Crc32.Of(thing));
        model.SetZombi(true);
        model.SetCurrentAnimation("bd", movement, true, 0);
        model.PlayAnimation("bd");
        Frames();
        // The ending "_z" comes after the one for the weapon, as in "walk_swd_z". "deadloop" keeps
        // its usual clip.
        Assert.True(model.ModelObject.Get<ClipPlayer>()!.IsPlaying("bd_" + expected));
    }

    /// <summary>
    /// The monster stands between the camera and a party member. `cells` is its distance from the member, and `aside` how far it stands to the side.
    /// A monster that is only broad hides no more than the member's feet.
    /// </summary>
    [Theory]
    [InlineData("irongolem", 1, 0, 0, MainCamera.CameraMode.CAMERA_MODE_BOSS, true)]
    [InlineData("irongolem", 1, 1, 0, MainCamera.CameraMode.CAMERA_MODE_BOSS, false)]
    [InlineData("irongolem", 1, 0, -0.1f, MainCamera.CameraMode.CAMERA_MODE_BOSS, false)]
    [InlineData("irongolem", 1, 0, 0, MainCamera.CameraMode.CAMERA_MODE_NORMAL, false)]
    [InlineData("irongolem", 3, 0, 0, MainCamera.CameraMode.CAMERA_MODE_BOSS, false)]
    [InlineData("kingslime", 1, 0, 0, MainCamera.CameraMode.CAMERA_MODE_BOSS, false)]
    [InlineData("slime", 1, 0, 0, MainCamera.CameraMode.CAMERA_MODE_BOSS, false)]
    public void Big_monsters_hide_nobody_in_a_fight_with_a_boss(string who, int cells, int aside, float height, MainCamera.CameraMode mode, bool isSeenThrough)
    {
        var member = Create("minato", 1);
        var monster = Create(who, 2);
        // Without this, the dark could also lower the strength of the monster, and the test would
        // take that for the effect it looks for.
        monster.SetSpotDependent(Spot.NONE);
        var camera = MainCamera.Instance;
        camera.SetCameraMode(mode);
        Frames(2);
        // The direction on the floor from the member to the camera, with length 1. The height is
        // dropped so that `cells` counts along the floor.
        var way = System.Numerics.Vector3.Normalize((camera.GetMainCameraEye() - member.TransformObject.WorldPosition) with { Y = 0 });
        // (-way.Z, way.X) is at a right angle to the direction. If the camera is toward (0, -1),
        // one cell ahead and one aside give x = 1 and z = -1.
        monster.SetPosition(way.X * cells - way.Z * aside, height, way.Z * cells + way.X * aside);
        Frames(3);
        Assert.Equal(isSeenThrough, Strength(monster) < 1);
    }

    /// <summary>Shows a character with a sword. While the character is alive, its materials have no special shader.</summary>
    [Theory]
    [InlineData(true, 1, "Ghost")]
    [InlineData(false, 0.5f, null)]
    [InlineData(false, 1, null)]
    public void Ghosts_have_surfaces_of_their_own(bool isGhost, float alpha, string? shader)
    {
        var model = Create("minato");
        // Starts from the opposite state, so that the call below is a real change in both
        // directions. The sword comes before that change, so its material has to follow too.
        model.SetGhostBlend(!isGhost);
        model.SetEquip(Crc32.Of("swd01"));
        Frames();
        model.SetGhostBlend(isGhost);
        model.SetMaterialBaseColor(1, 1, 1, alpha);
        Frames();
        Assert.Equal([shader], model.ModelObject.GetBelow<MeshRenderer>().Select(part => part.Material?.Shader?.Name).Distinct());
    }

    [Fact]
    public void A_story_sets_somebody_back_until_it_ends()
    {
        var model = Create("minato");
        model.SetEquip(Crc32.Of("swd01"));
        model.SetCutProduction(true);
        model.SetCutProductionOffset(true);
        model.SetEquipCutVisibleOff(true);
        Frames(2);
        var offset = model.OffsetTransformObject!;
        Assert.Equal((true, true), (offset.Position.Y < -0.2f, offset.Position.Z is > -1.8f and < -1.2f));
        Assert.Contains(model.ModelObject.GetBelow<MeshRenderer>(), part => !part.Object.ActiveInTree);
        // The root position for cutscenes lies one above the root bone, while the head position
        // only has to be near the bone of the head.
        Assert.Equal(1, model.GetWorldRootPositionForCutscene(false).Y - model.GetBonePosition("PG_root").Y);
        Assert.InRange(System.Numerics.Vector3.Distance(model.GetBonePosition("Head"), model.GetWorldHeadPositionForCutscene(true)), 0, 0.8f);
        model.SetCutProduction(false);
        model.SetEquipCutVisibleOff(false);
        // No frame has passed since the cut production ended, so the offset must be gone at once.
        // The things in the hands may take until the next frame.
        Assert.Equal(default, offset.Position);
        Frames();
        Assert.All(model.ModelObject.GetBelow<MeshRenderer>(), part => Assert.True(part.Object.ActiveInTree));
    }

    [Fact]
    public void A_picture_shows_the_last_one_that_was_asked_for()
    {
        var picture = new SceneObject("picture").Add<TempRenderImage>();
        // The second creature is asked for before the first one can appear. The extra frames below
        // give a late owl time to show up, which would be wrong.
        foreach (string who in new[] { "owl", "slime" }) picture.CreatureIndex = (dg.creature.Index)MasterTables.Shared.Key<dg.creature.Index>(who);
        FramesUntil(() => Shown().Length > 0);
        Frames(5);
        Assert.Equal([picture.CreatureIndex], Shown());
        Assert.True(CharacterModel.IsLoadedResource(picture.CreatureIndex));
        picture.Object.Active = false;
        // Hiding the picture must remove its figure immediately, without waiting for a frame.
        Assert.Empty(Shown());

        CharacterModel.RequestLoadResource(Crc32.Of("kingslime"));
        FramesUntil(() => CharacterModel.IsLoadedResource(Crc32.Of("kingslime")));

        static dg.creature.Index[] Shown() => [.. SceneObjectManager.Instance.GetCharacterModelList().Select(model => model.CreatureIndex)];
    }

    [Fact]
    public void Everybody_has_a_place_on_the_screen()
    {
        var members = new[] { Create("minato", 1), Create("slime", 2), Create("slime", 3) };
        members[2].SetPosition(1, 0, 0);
        var places = CharacterModel.GetScreenPositionList();
        Assert.Equal((1, 2), (places[Crc32.Of("minato")].Count, places[Crc32.Of("slime")].Count));
        // Places are grouped by the checksum of the name. The first slime stands where minato
        // stands, so both share a place, while the second slime was moved by one.
        Assert.Equal(places[Crc32.Of("minato")][0], places[Crc32.Of("slime")][0]);
        Assert.NotEqual(places[Crc32.Of("slime")][0], places[Crc32.Of("slime")][1]);
    }

    [Fact]
    public void The_core_learns_where_the_body_is()
    {
        var model = Create("minato", 5);
        model.SetPosition(1.5f, 0, -2.25f);
        model.SetNullPointOffstHead(0, 2, 0);
        Frames();
        var stream = new DataExchangeByteMemoryStream();
        var report = new byte[200];
        stream.Open(report);
        model.ToNativeCalcBonePosition(stream);
        // The report begins with the id and the number of bones. Each bone then takes 16 bytes:
        // its checksum and three whole numbers, 1024 for each unit, with x negated. So 1.5 becomes
        // -1536, and -2.25 becomes -2304. Twelve bones fill the 200 bytes exactly: 8 + 12 * 16.
        Assert.Equal([5, 12, 0x21177240, -1536, 0, -2304], Enumerable.Range(0, 6).Select(word => BitConverter.ToInt32(report, word * 4)));
        Assert.Equal(Crc32.Of("EX_SP3"), BitConverter.ToUInt32(report, 8 + 11 * 16));
        // The offset of 2 that was set for the head must appear as its distance from the neck.
        Assert.Equal(2, System.Numerics.Vector3.Distance(model.GetBonePosition("Head"), model.GetBonePosition("PG_Neck")), 0.01f);
    }
}
