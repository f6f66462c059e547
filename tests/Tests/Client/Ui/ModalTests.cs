/*
 * Opens a small modal of its own and checks that it ends with exactly one answer and leaves no
 * trace. `Question` passes the protected opening and closing of `Modal` on to the tests. The
 * constructor puts its template into a bundle named "test", so "test/Question" finds it, while
 * another name fails. Each test ends in `AssertNothingIsLeft`, because a forgotten modal or lock
 * would leave the screen without input.
 */
using Quorlane.Client.Assets;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;

namespace Quorlane.Tests;

public sealed class ModalTests : EngineTest
{
    public sealed class Question : Modal<int>
    {
        /// <summary>
        /// This is the answer when the modal ends without a choice, by the back key or because the
        /// locker drops it.
        /// </summary>
        protected override int BackAnswer => -1;

        public static Promise<int> Ask(string layout, Action<Question> fill) => Open(layout, fill);
        public void Answer(int value) => Close(value);
    }

    public ModalTests()
    {
        ResourceCache.CreateInstance(true);
        ScreenLocker.CreateInstance(true);
        var layouts = new Bundle("test", [0x50, 0x4B, 5, 6, .. new byte[18]]);
        var template = SceneObject.Template("Question");
        template.Add<Question>();
        layouts.Put("Question", template);
        ResourceCache.AddLoadedResource(new ResourceCache.AssetBundleResource("test", layouts));
    }

    /// <summary>The ways to close a modal, each with the expected answer. In the last case, another modal is open over it.</summary>
    public static TheoryData<int, Action<Question>> Ends => new()
    {
        { 3, question => question.Answer(3) },
        { 3, question => { question.Answer(3); question.Answer(4); question.Close(); } },
        { -1, question => question.OnModalBackKeyPushed() },
        { -1, _ => ScreenLocker.Unmodal() },
        { 5, question => { ScreenLocker.Modal(); question.Answer(5); ScreenLocker.Unmodal(); } },
    };

    [Theory, MemberData(nameof(Ends))]
    public void It_ends_with_one_answer_and_leaves_nothing(int expected, Action<Question> end)
    {
        // The fill callback runs during `Ask`, so `shown` is set by the time the call returns.
        Question? shown = null;
        var answer = Question.Ask("test/Question", question => shown = question);
        // The modal must block the screen at once, while its answer is still open.
        Assert.Equal((false, true), (answer.IsSettled, ScreenLocker.IsModaled));
        // Of several answers the first one counts: after 3, neither 4 nor another closing changes
        // the result.
        end(shown!);
        Assert.Equal(expected, answer.Value);
        AssertNothingIsLeft();
    }

    [Theory]
    [InlineData("test/NoSuchQuestion", typeof(InvalidDataException))]
    [InlineData("test/Question", typeof(FormatException))]
    public void Without_a_layout_or_its_filling_the_screen_stays_as_it_was(string layout, Type error)
    {
        // The callback always throws. With the unknown layout the expected error is that of the
        // missing layout, and with the known one it is the error of the callback, carried by the
        // promise.
        Assert.IsType(error, Question.Ask(layout, _ => throw new FormatException()).Error);
        AssertNothingIsLeft();
    }

    static void AssertNothingIsLeft()
    {
        // Objects and input need some frames to be cleared away and to return.
        Frames(4);
        Assert.Equal((false, true), (ScreenLocker.IsModaled, ScreenLocker.IsEventSystemEnabled));
        Assert.Null(Scenes.FindComponent<Question>());
    }
}
