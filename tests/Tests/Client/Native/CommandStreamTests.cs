/*
 * Tests both directions between game core and client: the commands that NativeController carries
 * out, and the events that ToNativeController collects for the core. A command's Forms give the
 * types of its values, from which Sample makes values to send, and Values takes them apart again
 * for comparing. Show puts words into the controller's buffer and runs one update, after which the
 * tests look at GameData.Instance and at the reported errors. These instances are shared, so the
 * constructor replaces them before each test.
 */
using System.Collections;
using System.Numerics;
using System.Reflection;
using System.Text;
using Quorlane.Client;
using Quorlane.Client.Native;
using Quorlane.Client.lunet;
using Quorlane.GameCore;
using Quorlane.GameCore.Presentation;
using static Quorlane.Records.FromNativeCommand;

namespace Quorlane.Tests;

/// <summary>Tests the commands that tell the client what to show, and the results that go back to the game core.</summary>
public sealed class CommandStreamTests : CoreTest
{
    /// <summary>
    /// Must stay a number that no command has, or the case "unknown" tests nothing.
    /// </summary>
    const uint Unknown = 0x0000000C;

    readonly CommandStream stream = new();

    public CommandStreamTests()
    {
        // The instances are static and may be left from an earlier test, so they are deleted
        // before new ones are made.
        GameData.DeleteInstance();
        GameData.CreateInstance();
        NativeController.DeleteInstance();
        NativeController.CreateInstance();
        stream.Open(0x8000, bWriteMode: true);
    }

    /// <summary>Deletes the game data, so that the test's values cannot reach the next test.</summary>
    public override void Dispose()
    {
        GameData.DeleteInstance();
        base.Dispose();
    }

    /// <summary>
    /// xUnit can serialize a name, so each command becomes a case of its own.
    /// </summary>
    public static TheoryData<string> Commands => new(All.Select(command => command.Name));

    [Theory, MemberData(nameof(Commands))]
    public void A_command_comes_back_as_it_was_sent(string name)
    {
        var command = All.Single(command => command.Name == name);
        int number = 0;
        object?[] sent = [.. command.Forms.Select(form => Sample(form.Type, ref number))];
        command.WriteAny(stream, sent);
        uint[] words = stream.Buffer;
        // The end is handed to the reading stream, because IsAtEnd must refer to the written words
        // and not to the whole buffer.
        int end = stream.Position;
        stream.Close();

        stream.Open(words, bWriteMode: false, end);
        Assert.Equal(command.Id, stream.ReadU32());
        // Compares the simple values inside, since two record objects with equal fields need not
        // be equal themselves.
        Assert.Equal(Values(sent), Values(command.Forms.Select(form => form.ReadAny(stream)).ToArray()));
        // Fails if a form reads fewer words than it wrote.
        Assert.True(stream.IsAtEnd);
    }

    [Fact]
    public void The_client_knows_every_command()
    {
        // Fails when a command is added or removed, and also when two commands share a number.
        Assert.Equal(168, All.Select(command => command.Id).Distinct().Count());
        // Sorted lists keep duplicates, so a second receiver for one command is noticed as well as
        // a missing one.
        Assert.Equal(All.Select(command => command.Name).Order(), NativeController.AllReceivers.Select(receiver => receiver.Command.Name).Order());
    }

    /// <summary>Checks the exact words in the stream. Otherwise both sides could change at the same time, and no test would notice.</summary>
    [Fact]
    public void Values_stand_as_words()
    {
        MODEL__SET_POSITION.Write(stream, 7, new(1.5f, -1, 0));
        SOUND__CLEAR_BANK.Write(stream, "ABCDE");
        CREATE_NATIVE_TEXTURE_FOR_FILES.Write(stream, 1, 0x0000000200000003);
        DungeonSignal.Write(stream, new() { msg = 2 });
        // The position 1.5 is 0x600, which is 1536 of 1024ths. A text has its room, its length and
        // then four characters in a word, the first one lowest. The 64-bit number stands with its
        // high word first, unlike in the byte stream. A record has one more word between the
        // command's number and its fields.
        Assert.Equal([8, 7, 0x600, 0xFFFFFC00, 0, 0x04000003, 5, 5, 0x44434241, 0x45, 0x03000001, 1, 2, 3, 0x5000000C, 0x245E9832, 2],
            stream.Buffer[..stream.Position]);
    }

    /// <summary>
    /// The words are the room, the used length and the text. A length of 6 in a room of 5 is
    /// damaged, and so is a room of 9, for which three words would be needed and two are there. In
    /// each case reading must stop at the end of the given words, even for a huge room.
    /// </summary>
    [Theory]
    [InlineData(new uint[] { 5, 5, 0x44434241, 0x45 }, "ABCDE", 4)]
    [InlineData(new uint[] { 5, 0, 0x44434241, 0x45 }, "", 4)]
    [InlineData(new uint[] { 5, 6, 0x44434241, 0x45 }, null, 4)]
    [InlineData(new uint[] { 9, 9, 0x44434241, 0x45 }, null, 4)]
    [InlineData(new uint[] { 0xFFFFFFFF, 0 }, null, 2)]
    public void A_text_stays_in_its_room(uint[] words, string? text, int end)
    {
        stream.Close();
        stream.Open(words, bWriteMode: false);
        if (text == null) Assert.Throws<DamagedCommandException>(() => stream.ReadString(Encoding.ASCII));
        else Assert.Equal(text, stream.ReadString(Encoding.ASCII));
        Assert.Equal(end, stream.Position);
    }

    /// <summary>
    /// Each case spoils one thing around a good message. `shown` is the message that must still
    /// arrive, and `error` the beginning of the one error that must be reported. Without BEGIN
    /// nothing is carried out, but without END the commands before it already are.
    /// </summary>
    [Theory]
    [InlineData("nothing", "", "")]
    [InlineData("good", "good", "")]
    [InlineData("no begin", "", "command buffer error!")]
    [InlineData("no end", "good", "command buffer error!")]
    [InlineData("unknown", "good", "error prev. BEGIN: there is no command 0x0000000C. With it 2")]
    [InlineData("wrong record", "good", "UpdateMainPanelPartLeader at word 1 failed")]
    [InlineData("failing", "good", "SYSTEM__PAUSE at word 1 failed")]
    [InlineData("cut short", "good", "MODEL__SET_POSITION at word 5 is damaged")]
    [InlineData("endless list", "good", "SOUND__ALL_CLEAR_BANK at word 1 is damaged, and 2 words")]
    public void One_damaged_command_harms_no_other(string what, string shown, string error)
    {
        if (what != "no begin") stream.WriteU32(BEGIN);
        // The client cannot tell how long an unknown command is. It must pass over the two words
        // after it to find the good message.
        if (what == "unknown") Write(Unknown, 0, 3);
        if (what == "wrong record")
        {
            UpdateMainPanelPartLeader.Write(stream, new());
            // Word 0 is BEGIN, word 1 the command and word 2 the one in front of the record's
            // fields. With another value there, the record must be refused.
            stream.Buffer[2]++;
        }
        if (what == "failing") SYSTEM__PAUSE.Write(stream);
        // Claims a million entries where two words follow, and the good command after them must
        // still be found.
        if (what == "endless list") Write(SOUND__ALL_CLEAR_BANK.Id, 1000000, 0, 0);
        if (shown != "") MENU__PLAY_DUNGEON_SYSTEM_MESSAGE.Write(stream, "good");
        // Gives the model but no position. The good message fills the words 1 to 4, so the error
        // names word 5.
        if (what == "cut short") Write(MODEL__SET_POSITION.Id, 7);
        if (what != "no end") stream.WriteU32(END);

        Show(stream.Buffer[..stream.Position]);
        Assert.Equal(shown, GameData.Instance.GetDungeonSystemMessage());
        string[] errors = TakeErrors();
        if (error == "") Assert.Empty(errors);
        else Assert.StartsWith(error, Assert.Single(errors));

        void Write(params uint[] words) => Array.ForEach(words, stream.WriteU32);
    }

    [Fact]
    public void What_does_not_fit_comes_with_the_next_step()
    {
        var commands = new CommandQueue();
        for (int i = 0; i < 5; i++) DESTROY_MODEL.Write(commands.Next(), i);
        // BEGIN and END leave five of the seven words, which is room for two commands of two
        // words. The fifth stays unused, as a command is not split.
        Assert.Equal([BEGIN, 0, 0, 0, 1, END], Deliver(7));
        SYSTEM__PAUSE.Write(commands.Next());
        // The commands left over come first, before the newer one.
        Assert.Equal([BEGIN, 0, 2, 0, 3, 0, 4, SYSTEM__PAUSE.Id, END], Deliver(100));
        // An empty queue still delivers a valid frame.
        Assert.Equal([BEGIN, END], Deliver(100));

        MODEL__SET_POSITION.Write(commands.Next(), 1, default);
        SYSTEM__PAUSE.Write(commands.Next());
        // This command takes five words, seven with BEGIN and END, so it can't fit even into an
        // empty buffer of six. It is dropped, because otherwise it would block the commands behind
        // it, as the next line checks.
        Assert.Throws<InvalidDataException>(() => Deliver(6));
        Assert.Equal([BEGIN, SYSTEM__PAUSE.Id, END], Deliver(6));

        uint[] Deliver(int room)
        {
            uint[] buffer = new uint[room];
            // The queue writes into the lent buffer, and Deliver returns how many words it used.
            commands.Lend(buffer);
            return buffer[..commands.Deliver()];
        }
    }

    /// <summary>
    /// Sends each part of the run's display. `slot` is the member to which the part belongs, or -1. `refreshes` tells whether the screen must show
    /// the part at once, and `left` which value it must not change.
    /// </summary>
    [Theory]
    [InlineData("Complete", -1, true, "")]
    [InlineData("PartCoord", -1, false, "")]
    [InlineData("PartLeader", -1, true, "")]
    [InlineData("PartMode", -1, true, "")]
    [InlineData("PartKeyAll", 2, true, "")]
    [InlineData("PartKeySmall", 3, true, "skillShotFlag")]
    [InlineData("PartKeySmall", 4, false, "all")]
    [InlineData("PartGlobal", -1, true, "maxfloor")]
    [InlineData("PartVellin", -1, true, "")]
    [InlineData("PartTurnPanel", -1, false, "")]
    [InlineData("PartDisableFlag", -1, false, "")]
    public void The_display_of_a_run_takes_each_part(string part, int slot, bool refreshes, string left)
    {
        var command = All.Single(command => command.Name == "UpdateMainPanel" + part);
        object record = Activator.CreateInstance(command.Forms[0].Type)!;
        RecordsRoundTripTests.Fill(record);
        // Set after Fill, which puts a value of its own into the field.
        if (slot >= 0) record.GetType().GetField("sendkey")!.SetValue(record, (byte)slot);
        stream.WriteU32(BEGIN);
        command.WriteAny(stream, record);
        stream.WriteU32(END);
        Show(stream.Buffer[..stream.Position]);

        Assert.Equal(refreshes, GameData.Instance.IsNeedUpdate());
        var view = GameData.Instance.viewData_;
        foreach (var field in record.GetType().GetFields(BindingFlags.Public | BindingFlags.Instance))
        {
            // Fields are matched by name. One that the display does not have must be among the
            // three listed here, which concern the sending.
            if (view.GetType().GetField(field.Name) is not { } shown) Assert.Contains(field.Name, "sendTime sendkey autoPilotTouchMethod");
            else if (left == "all" || left == field.Name) Assert.All(Values(shown.GetValue(view)), value => Assert.Equal(0, Convert.ToInt32(value)));
            else Assert.Equal(Values(field.GetValue(record)), slot < 0 ? Values(shown.GetValue(view)) : Slot((Array)shown.GetValue(view)!, slot));
        }
    }

    [Fact]
    public void The_2d_list_draws_its_strips()
    {
        var white = Vector4.One;
        var middle = new Vector2(360, 320);
        var drawing = new DrawList();
        drawing.AddStrip(null, new(default, white), new(default, white), new(middle, white));
        drawing.AddStrip(6, new(default, white), new(default, white), new(default, white), new(middle, white, new(0.25f, 0.75f)));
        // A corner takes 8 words without a texture and 10 with one, the two more being its Uv. The
        // array has exactly the needed size, so no corner is left over.
        byte[] records = new byte[1000], vertices = new byte[4 * (3 * 8 + 4 * 10)];
        drawing.CopyTo(records, vertices);
        var list = new DrawList2d();
        Read();
        // The corner (360, 320) arrives as (0.5, 0.75), so positions are scaled on the way. A
        // strip without texture comes with shader 0 and texture 0.
        Assert.Equal("0/0: 3 <0.5, 0.75, 0> <0, 0> 2/6: 4 <0.5, 0.75, 0> <0.25, 0.75>", TakeNotes());

        // Add a strip for which there are not enough corners.
        records[drawing.Words * 4 + 4] = 3;
        // Lets Read see 16 bytes more, in which the new strip asks for three corners after all
        // have been used.
        Assert.Throws<ArgumentOutOfRangeException>(() => Read(more: 16));
        // The strips before the damaged one are drawn all the same.
        Assert.StartsWith("0/0: 3", TakeNotes());

        void Read(int more = 0) => list.Read(records, drawing.Words * 4 + more, vertices, (shader, texture, corners) =>
            AddNote($"{shader}/{texture}: {corners.Length} {corners[^1].Position:0.##} {corners[^1].Uv:0.##}"));
    }

    [Fact]
    public void Events_reach_the_core_in_their_order()
    {
        ToNativeController.DeleteInstance();
        ToNativeController.CreateInstance();
        var events = ToNativeController.Instance;
        // Events are collected between Begin and End, so a batch must be open before the first one
        // is made.
        events.Begin();
        events.MakeCommand_FinishedWindowMsg(7);
        events.MakeCommand_ScreenPositionToPlaneWorldPosition(true, 1.5f, 0, -2.25f);
        events.MakeCommand_SoundLoadFinished("bank_se");
        Assert.Equal("WINDOW__FINISHED_MSG 7 -1, TOUCH__RESULT_SCREEN_POSITION_TO_PLANE_WORLD_POSITION 1 1536 0 -2304, "
            + $"SOUND__LOAD_FINISHED {(int)Crc32.Of("bank_se")}", Hand());
        // The frame takes 8 bytes. The events start with a number of 4 bytes: two more numbers
        // make 12, a bool of one byte and three numbers make 17, and the checksum of the name
        // makes 8.
        Assert.Equal(8 + 12 + 17 + 8, EntryPoints.Core.Events.Length);
        // The events were handed over once and must not come again.
        Assert.Equal("", Hand());
        // An empty batch is just the frame, four bytes at the start and four at the end.
        Assert.Equal([0x00, 0x11, 0x22, 0xF3, 0xCC, 0xDD, 0xEE, 0xFF], EntryPoints.Core.Events);

        string Hand()
        {
            // Closes the batch, hands it to the core and opens the next, so that a test can go on
            // making events.
            events.End();
            events.Execute();
            events.Begin();
            return string.Join(", ", ClientEvent.Read(EntryPoints.Core.Events).Select(e => $"{e.What} {string.Join(' ', e.Values)}"));
        }
    }

    /// <summary>Lets the client carry out the given words, as if the game core had sent them.</summary>
    static void Show(uint[] words)
    {
        var controller = NativeController.Instance;
        // Buffer and count are private, so both are set by reflection. The update then finds them
        // as it would after a step of the core, and words that do not fit make CopyTo throw.
        var buffer = (uint[])typeof(NativeController).GetField("aUpdateBuffer_", BindingFlags.NonPublic | BindingFlags.Instance)!.GetValue(controller)!;
        words.CopyTo(buffer, 0);
        typeof(NativeController).GetField("updateBufferSetCommandNum", BindingFlags.NonPublic | BindingFlags.Instance)!.SetValue(controller, words.Length);
        controller.UpdateFromNaitve();
    }

    /// <summary>Returns a value for a test. Numbers and texts are different from all others of the same command.</summary>
    static object? Sample(Type type, ref int number)
    {
        number++;
        // The kind of a menu request decides the type of its parameter, so the two are chosen as a
        // pair.
        if (type == typeof(MenuRequest))
            return new MenuRequest(KorvoConst.CommandMsg.ZoomPanel, (IKorvo)Sample(typeof(KorvoZoomPanelParameter), ref number)!);
        if (type.IsAssignableTo(typeof(IKorvo)))
        {
            object record = Activator.CreateInstance(type)!;
            RecordsRoundTripTests.Fill(record);
            return record;
        }
        // Negative and very large numbers show a lost sign or lost high bits.
        if (type == typeof(int)) return -number;
        if (type == typeof(uint)) return uint.MaxValue - (uint)number;
        if (type == typeof(ulong)) return ulong.MaxValue / 3 - (ulong)number;
        // Quarters are exact in 1024ths, so they come back unchanged even as fixed-point numbers.
        // The same holds for the vectors below.
        if (type == typeof(float)) return number / -4f;
        if (type == typeof(bool)) return number % 2 == 0;
        if (type == typeof(string)) return new string('x', number * 60) + number;
        if (type == typeof(Vector3)) return new Vector3(number, -number / 2f, number / 4f);
        if (type == typeof(Vector4)) return new Vector4(number, -number / 2f, number / 4f, 1);
        // Must come before the general case for arrays, which makes arrays of one dimension.
        if (type == typeof(bool[,])) return new[,] { { true, false }, { false, false }, { true, true } };
        if (type.IsArray)
        {
            var list = Array.CreateInstance(type.GetElementType()!, 5);
            for (int i = 0; i < list.Length; i++) list.SetValue(Sample(type.GetElementType()!, ref number), i);
            return list;
        }
        object value = Activator.CreateInstance(type)!;
        // What remains is filled field by field. The value is boxed as an object, so SetValue
        // changes this one even for a struct.
        foreach (var field in type.GetFields(BindingFlags.Public | BindingFlags.Instance)) field.SetValue(value, Sample(field.FieldType, ref number));
        return value;
    }

    /// <summary>Returns all simple values in an object, in their order.</summary>
    static List<object?> Values(object? of) => of switch
    {
        null or string or Vector3 or Vector4 => [of],
        MenuRequest menu => [menu.Kind, .. Values(menu.Parameter)],
        IEnumerable list => [.. list.Cast<object?>().SelectMany(Values)],
        { } value when value.GetType().IsPrimitive => [value],
        { } value => [.. value.GetType().GetFields(BindingFlags.Public | BindingFlags.Instance).SelectMany(field => Values(field.GetValue(value)))],
    };

    static List<object?> Slot(Array of, int slot) =>
        of.Rank == 1 ? [of.GetValue(slot)] : [.. Enumerable.Range(0, of.GetLength(1)).Select(i => of.GetValue(slot, i))];
}
