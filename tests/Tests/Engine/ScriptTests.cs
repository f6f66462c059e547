/*
 * Checks what Lua scripts can reach through a LuaMachine, and how the machine stops those that
 * fail, never end or take too much. The machine reads its modules from a dictionary; Run stores a
 * source there as "test" and runs it, and Fail does the same for a script that must throw. Scripts
 * speak through Bell, whose static Heard writes into the notes of the running test. Functions that
 * wait are started as routines and then move on with Frames.
 */
using System.Text;
using Quorlane.Engine;

namespace Quorlane.Tests;

public class ScriptTests : EngineTest
{
    readonly Dictionary<string, string> modules = [];
    readonly LuaMachine machine;

    public ScriptTests()
    {
        // Null means that there is no such module; machine.Run then returns false, as it must for
        // "nowhere" below.
        machine = new(name => modules.TryGetValue(name, out var source) ? Encoding.UTF8.GetBytes(source) : null);
        machine.Offer(typeof(Bell), typeof(Tone), typeof(Hue));
        // Heard is static and would otherwise still write into the notes of an earlier test.
        Bell.Heard = AddNote;
    }

    public enum Hue { Red, Blue }

    public sealed class Tone(float height)
    {
        public float Height = height;
        /// <summary>
        /// Tone(4, Hue.Blue) becomes 4 * 10 + 1 = 41, so the note shows that the script's enum
        /// value arrived as a number.
        /// </summary>
        public Tone(float low, Hue hue) : this(low * 10 + (int)hue) { }
    }

    public sealed class Bell
    {
        public static Action<string> Heard = _ => { };
        /// <summary>
        /// Takes an int, unlike Ring, so that a script number beyond the range of int, such as
        /// 1e30, finds no matching method instead of being cut.
        /// </summary>
        public void Ring(float times) => Heard($"{times}x");
        public void Ring(string name) => Heard(name);
        public void Ring(Tone tone, bool loud = false) => Heard($"{tone.Height}{(loud ? "!" : "")}");
        public int Count() => 3;
        public void Chime(int times) => Heard($"{times}x");
        public void Break() => throw new InvalidOperationException("it is cracked");

        public async Routine Swing_(float frames)
        {
            await Engine.Wait.Frames((int)frames);
            Heard("swung");
        }
    }

    /// <summary>
    /// The type of the argument chooses the overload: the number 2 reaches Ring(float) and gives
    /// "2x", while the text '2' stays a text. The later cases pass script functions to library
    /// functions, which must call them back and use their results. With the reversed __lt, for
    /// example, 'b' is sorted before 'a'.
    /// </summary>
    [Theory]
    [InlineData("Bell():Ring(2)", "2x")]
    [InlineData("Bell():Ring('2')", "2")]
    [InlineData("Bell():Ring(Tone(4))", "4")]
    [InlineData("Bell():Ring(Tone(4, Hue.Blue), true)", "41!")]
    [InlineData("local t = Tone(4); t.Height = t.Height + Bell():Count(); Bell():Ring(t)", "7")]
    [InlineData("require('other')", "other")]
    [InlineData("local ok, told = xpcall(function() error('cracked') end, function(mistake) return 'mended' end); Bell():Ring(told)", "mended")]
    [InlineData("local a, b = setmetatable({ 'a' }, { __lt = function(a, b) return a[1] > b[1] end }), { 'b' }; "
        + "setmetatable(b, getmetatable(a)); local t = { a, b }; table.sort(t); Bell():Ring(t[1][1])", "b")]
    [InlineData("local t = { 2, 3, 1 }; table.sort(t, function(a, b) return a > b end); Bell():Ring(t[1] .. string.gsub('ab', 'b', function(b) return b .. 'c' end))", "3abc")]
    public void Scripts_reach_what_they_are_given(string source, string said)
    {
        modules["other"] = "Bell():Ring('other')";
        Run(source);
        Assert.Equal(said, TakeNotes());
    }

    /// <summary>
    /// The first reason also sets the time limit in Fail, so "without end" must come first in its
    /// cases. An empty reason demands just that the script throws. Several cases put the endless
    /// loop or recursion into a callback or a pcall, because the limits must hold there too and
    /// must not be caught by the script.
    /// </summary>
    [Theory]
    [InlineData("Bell():Ring(true)", "No matched override function Ring to call")]
    [InlineData("Bell():Ring()", "No matched override function Ring to call")]
    [InlineData("\nBell():Break()", "test:(2,", "it is cracked")]
    [InlineData("Bell():GetType()", "GetType")]
    [InlineData("io.open('a')", "nil")]
    [InlineData("os.exit()", "nil")]
    [InlineData("load('return 1')()", "nil")]
    [InlineData("dofile('/etc/passwd')", "nil")]
    [InlineData("while true do end", "without end")]
    [InlineData("pcall(function() while true do end end)", "without end")]
    [InlineData("local t = {} for i = 1, 1e9 do t[i] = { i } end", "memory")]
    [InlineData("string.rep('a', 1e9)", "too long")]
    [InlineData("function f() return 1 + f() end f()", "itself")]
    [InlineData("require('test')", "itself")]
    [InlineData("table.sort({ 2, 1 }, function() while true do end end)", "without end")]
    [InlineData("function f() string.gsub('a', 'a', f) end f()", "itself")]
    [InlineData("Wait(Bell():Swing_(1))", "scripts cannot wait")]
    [InlineData("Bell():Chime(1e30)", "No matched override function Chime to call")]
    [InlineData("math.random(1, 1e30)", "")]
    [InlineData("string.rep('a', 1e5, string.rep('b', 1e5))", "too long")]
    [InlineData("xpcall(error, function() while true do end end)", "without end")]
    [InlineData("xpcall(error, function(mistake) error(mistake) end)", "")]
    [InlineData("print(setmetatable({}, { __tostring = function() while true do end end }))", "without end")]
    [InlineData("if", "test:(1,")]
    public void Scripts_do_nothing_else(string source, params string[] reasons)
    {
        string message = Fail(source, reasons[0]);
        foreach (string reason in reasons) Assert.Contains(reason, message);
        // The same machine must still work after the failure, and must run the new source although
        // the module is again called "test".
        Run("Bell():Ring('still there')");
        Assert.Equal("still there", TakeNotes());
    }

    [Theory]
    [InlineData("local s = 'a' while true do s = s .. s end", "memory")]
    [InlineData("local s = ('a'):rep(1e6) string.format('%s%s', s, s)", "too long")]
    [InlineData("local s = ('a'):rep(1e4) s:gsub('a', s)", "too long")]
    [InlineData("local s = ('a'):rep(1e4) s:gsub('a', { a = s })", "too long")]
    [InlineData("local s, t = ('a'):rep(1e4), {} for i = 1, 1e3 do t[i] = s end table.concat(t)", "too long")]
    [InlineData("local s = ('a'):rep(1e6) s:gsub('a', function() return s end)", "memory")]
    public void A_text_that_grows_ends_before_it_hurts(string source, string reason)
    {
        const int Most = 300 << 20;
        // Counts all bytes allocated on this thread, even those already collected, so a script
        // can't pass by building huge texts and dropping them. The bound is 300 MiB. In the first
        // gsub case, 1e4 letters would each become 1e4 letters, 1e8 in all.
        long before = GC.GetAllocatedBytesForCurrentThread();
        Assert.Contains(reason, Fail(source, reason));
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, Most);
    }

    [Fact]
    public void Functions_wait_for_the_game_and_run_beside_each_other()
    {
        modules["test"] = """
            function tell(a, b) return a + b, 'more' end
            function story()
                local other = Start(function() Bell():Ring('beside'); Wait(Bell():Swing_(3)) end)
                Bell():Ring('begin')
                Wait(Bell():Swing_(2))
                Bell():Ring('after')
                Wait(other)
                Wait()
                Bell():Ring('end')
            end
            """;
        Assert.False(machine.Run("nowhere"));
        Assert.True(machine.Run("test"));
        // Call hands back the first result, as a double; 'more' is dropped.
        Assert.Equal(5.0, machine.Call("tell", 2, 3));
        var story = machine.Find("story")!.Start();
        Assert.Equal("beside begin", TakeNotes());
        Frames(2);
        Assert.Equal("swung after", TakeNotes());
        // In the first of these frames Swing_(3) ends, which ends the other function and lets the
        // story go on to its empty Wait. That takes one more frame, and then comes 'end'.
        Frames(2);
        Assert.True(story.IsDone);
        Assert.Equal("swung end", TakeNotes());
    }

    [Fact]
    public void A_mistake_ends_only_its_own_function()
    {
        modules["test"] = "function deep() Start(deep) end function bad() Wait() nothing() end function good() Wait() Wait() Bell():Ring('good') end";
        machine.Run("test");
        Routine bad = machine.Find("bad")!.Start(), good = machine.Find("good")!.Start();
        Frames(3);
        Assert.Contains("test:(1,", Assert.Single(TakeErrors()));
        Assert.True(bad.IsDone && good.IsDone);
        machine.Find("deep")!.Start();
        // The function starts itself again and again, yet one error must be reported, not one for
        // each level.
        Assert.Contains("itself", Assert.Single(TakeErrors()));
        Assert.Equal("good", TakeNotes());
    }

    /// <summary>
    /// Runs a script that must fail. Returns its error message. Only tests of endless scripts use the normal time limit, because a busy machine could
    /// exceed it in other tests.
    /// </summary>
    string Fail(string source, string reason)
    {
        // The limit is static, so it has to be put back even if the assert throws.
        var usual = LuaWorker.LongestStep;
        if (reason != "without end") LuaWorker.LongestStep = TimeSpan.FromMinutes(5);
        try { return Assert.ThrowsAny<LuaException>(() => Run(source)).Message; }
        finally { LuaWorker.LongestStep = usual; }
    }

    void Run(string source)
    {
        modules["test"] = source;
        machine.Run("test");
    }
}
