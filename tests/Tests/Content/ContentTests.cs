/*
 * Fails with every problem that ScenePlayer.CheckContent reports, one to a line.
 */
using Quorlane.TestScenes;

namespace Quorlane.Tests;

public class ContentTests
{
    [Fact]
    public void The_content_has_no_mistakes()
    {
        var problems = ScenePlayer.CheckContent();
        Assert.True(problems.Count == 0, string.Join('\n', problems));
    }
}
