/*
 * Plays every scene in ScenePlayer.All as a test case of its own.
 */
using Quorlane.TestScenes;

namespace Quorlane.Tests;

public class SceneTests
{
    public static TheoryData<string> Names => [.. ScenePlayer.All.Select(ScenePlayer.NameOf)];

    /// <summary>
    /// Runs before Names is first read, so the scenes are prepared before they are listed.
    /// </summary>
    static SceneTests() => ScenePlayer.Prepare();

    [Theory, MemberData(nameof(Names))]
    public void Plays(string scene) => ScenePlayer.Play(ScenePlayer.Create(ScenePlayer.Find(scene)!));
}
