/*
 * Checks how a list of slash-separated paths becomes a menu tree.
 */
using Quorlane.Workbench;

namespace Quorlane.Tests;

public class DebugMenuTests
{
    [Fact]
    public void Paths_become_a_tree_in_which_the_last_name_is_always_a_leaf()
    {
        var root = DebugMenu.MenuNode.Parse("menus", ["school/gate", "school/garden", "school"]);

        // "school" appears twice: as a branch with the index of its first path, 0, and as a leaf
        // with its own index, 2.
        Assert.Equal([("school", 0, false), ("school", 2, true)], root.Children.Select(child => (child.Name, child.Index, child.IsLeaf)));
        Assert.Equal([("gate", 0), ("garden", 1)], root.Children[0].Children.Select(child => (child.Name, child.Index)));
    }
}
