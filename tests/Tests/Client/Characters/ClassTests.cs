/*
 * Checks which class the page parameter classIndex leads to, and from whose learnt skills a skill
 * icon takes its rank. Both tests call client code directly, without opening a screen.
 */
using Quorlane.Client.Characters;
using Quorlane.Client.Characters.Widgets;
using Quorlane.Client.Hub;
using Quorlane.GameCore;
using GameData = Quorlane.Client.GameData;

namespace Quorlane.Tests;

public sealed class ClassTests : GameDataTest
{
    /// <summary>
    /// Enum parsing in .NET accepts a bare number, so "999" shows that a number which parses but
    /// names no class must also give NONE.
    /// </summary>
    [Theory]
    [InlineData("FIGHTER", dg.xclass.Index.FIGHTER)]
    [InlineData("NONE", dg.xclass.Index.NONE)]
    [InlineData("NOBODY", dg.xclass.Index.NONE)]
    [InlineData("999", dg.xclass.Index.NONE)]
    [InlineData("", dg.xclass.Index.NONE)]
    public void Links_lead_only_to_classes_that_there_are(string name, dg.xclass.Index found) =>
        Assert.Equal(found, ClassFrame.ClassOf(new() { UriParam = GroundMain.ParseQuery($"?classIndex={name}") }));

    /// <summary>
    /// The skills of another player's character must not depend on what this player has learnt. Otherwise a beginner's characters would seem to know
    /// everything.
    /// </summary>
    [Theory]
    [InlineData(0u, 1)]
    [InlineData(1u, 0)]
    public void What_others_have_not_learnt_is_not_the_players(uint learnt, int rank)
    {
        var data = GameData.Instance;
        var nodes = data.GetClassLevelDataInfoList(dg.xclass.Index.FIGHTER);
        // Replaces the player's whole mask with the first node's bit. With learnt = 0 the rank is
        // 1, as this mask says; with learnt = 1 it must be 0 although the player's bit is still
        // set.
        EntryPoints.Core.Player.Progress.ClassLevels[(int)dg.xclass.Index.FIGHTER] = 1u << nodes[0].GetBitIndex();
        var category = data.GetAbilityCategoryIndex((dg.skill.Index)nodes[0].skillIndex);
        Assert.Equal(rank, new ClassSkillIconUI.ClassSkillUISet(dg.xclass.Index.FIGHTER, learnt, category, nodes).Rank);
    }
}
