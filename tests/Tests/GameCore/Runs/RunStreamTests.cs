/*
 * Plays a run to a chosen ending and checks that the recorded commands can be read back. Record
 * takes the place of the client: it advances the screen step by step, writes the words of each
 * step to a temporary file, and answers the menus that open. The test then reads the file with the
 * known command forms, so a form that does not fit the written words shows up here.
 */
using Quorlane.GameCore;
using Quorlane.GameCore.Runs;
using Quorlane.Rules;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Tests;

/// <summary>Plays whole runs for a client that never answers. The commands for the client can be saved in a file and read again.</summary>
public sealed class RunStreamTests : IDisposable
{
    const int MaxSteps = 200_000;
    const string Scroll = "SCROLL_ESCAPE";

    readonly Core core = new();
    readonly string file = Path.GetTempFileName();

    public void Dispose() => File.Delete(file);

    [Theory]
    [InlineData("D11001", 12, Outcome.Clear)]
    [InlineData("D11010", 1, Outcome.Dead)]
    [InlineData("D11002", 12, Outcome.GiveUp)]
    [InlineData("D11003", 14, Outcome.Suspend)]
    [InlineData("D11003", 3, Outcome.Request)]
    [InlineData("D11001", 12, Outcome.Escape)]
    [InlineData("D11001", 12, Outcome.Success)]
    [InlineData("D11010", 1, Outcome.Fail)]
    public void A_runs_commands_can_be_read_from_a_file(string dungeon, int level, Outcome ending)
    {
        Member[] party = [.. new[] { "minato", "akari", "haruka" }.Select((code, at) => new Member(at + 1, GameTables.Shared.Species[code], level))];
        core.Runs.Begin(new(0), Run.Begin(GameTables.Shared, new(GameTables.Shared.Dungeons[dungeon], 3)
        {
            Party = party,
            Bag = ending == Outcome.Escape ? [new(1, GameTables.Shared.Items[Scroll])] : [],
            RescueFloor = ending is Outcome.Success or Outcome.Fail ? 2 : 0,
        }));
        core.Options.Value.Write(Const.GameOptionIndex.AutoWalkStairYesnoFlag, 1);
        core.RunScreen.Open();
        core.Options.Value.Write(Const.GameOptionIndex.AutoWalkCancelFlag, 0);
        // Record only answers menus and presses one button, so automatic play has to make the
        // turns.
        core.Runs.Play!.Controls.AutoButton = 2;
        // The writer must be closed before the file is opened for reading below, or the last words
        // could be missing.
        using (var to = new BinaryWriter(File.Create(file))) Record(to, ending);
        Assert.Equal(ending, core.Runs.Play.Run.Ending);

        var known = FromNativeCommand.All.ToDictionary(command => command.Id);
        var told = new HashSet<string>();
        using var from = new BinaryReader(File.OpenRead(file));
        while (from.BaseStream.Position < from.BaseStream.Length)
        {
            // Each step is stored as a count followed by that many words. The first word must be
            // BEGIN and the last END.
            uint[] words = [.. Enumerable.Range(0, from.ReadInt32()).Select(_ => from.ReadUInt32())];
            Assert.Equal((FromNativeCommand.BEGIN, FromNativeCommand.END), (words[0], words[^1]));
            var stream = new CommandStream();
            // The length leaves out END, and position 1 skips BEGIN, so the loop meets only whole
            // commands.
            stream.Open(words, bWriteMode: false, words.Length - 1);
            stream.SetPosition(1);
            while (!stream.IsAtEnd)
            {
                var command = known[stream.ReadU32()];
                told.Add(command.Name);
                // The values are not compared. Reading each form moves the stream to the next
                // command id, so a form of the wrong length usually leads to an unknown id, and
                // the lookup above throws.
                foreach (var form in command.Forms) form.ReadAny(stream);
            }
        }
        Assert.True(told.Count > 40, string.Join(' ', told));
    }

    void Record(BinaryWriter to, Outcome ending)
    {
        var play = core.Runs.Play!;
        var buffer = new uint[0x10000];
        // The loop goes on after the ending until the director is idle, so that the closing
        // commands are recorded too.
        for (int step = 0; play.Run.Ending == null || core.RunScreen.Director.IsBusy; step++)
        {
            Assert.True(step < MaxSteps, $"It goes on for ever in turn {play.Turn}: {play.OpenMenu}.");
            core.Commands.Lend(buffer);
            // Report that stories and hints have ended, because no client is here to show them.
            foreach (var end in new[] { ToNativeCommand.DRAMA__FINISHED, ToNativeCommand.HINT__FINISHED_DIALOG }) core.RunScreen.Director.Replies.Hear(end);
            core.RunScreen.AdvanceTime(0.5f, 0.5f);
            core.RunScreen.Update();
            int count = core.Commands.Deliver();
            to.Write(count);
            foreach (uint word in buffer.AsSpan(0, count)) to.Write(word);

            if (play.OpenMenu?.Kind == CommandMsg.AskRescueRequestMenu)
                play.Answer(new KorvoYesNoMenuResult { status = ending == Outcome.Request ? YesNoMenuResultCode.Yes : YesNoMenuResultCode.No });
            if (play.OpenMenu?.Kind == CommandMsg.YesNoMenu) play.Answer(new KorvoYesNoMenuResult { status = YesNoMenuResultCode.Yes });
            if (play.OpenMenu?.Kind == CommandMsg.ItemMenu)
                play.Answer(new KorvoItemMenuResult
                {
                    method = (int)KorvoItemMenuParameterConstant.MethodIndex_ItemUse,
                    itemXID = (uint)play.Run.Bag.Items.First(item => item.Type.Code == Scroll).Id,
                });
            if (play.OpenMenu?.Kind == CommandMsg.MainMenu)
                play.Answer(new KorvoMainMenuResult
                {
                    result = ending == Outcome.Suspend ? MainMenuResult.SuspendDungeon : MainMenuResult.ByeDungeon,
                });
            // The button is pressed once, at step 400, and the menu it opens is answered by the
            // code above, at the earliest in the next step. The run must still be going on by
            // then. For the other endings no button is pressed.
            if (step != 400) continue;
            if (ending is Outcome.GiveUp or Outcome.Suspend) play.Controls.Press = Press.Menu;
            if (ending == Outcome.Escape) play.Controls.Press = Press.Bag;
        }
    }
}
