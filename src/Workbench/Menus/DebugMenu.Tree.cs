namespace Quorlane.Workbench;

// Menus that lead into each other, made of paths such as "物語/学校/はじまり".
public sealed partial class DebugMenu
{
    /// <param name="Index">The position of the path that first named it.</param>
    internal sealed record MenuNode(string Name, int Index, List<MenuNode> Children)
    {
        public bool IsLeaf => Children.Count == 0;

        /// <summary>The last name of a path is always a leaf of its own, also beside a branch that is called the same.</summary>
        public static MenuNode Parse(string title, IEnumerable<string> menus)
        {
            var root = new MenuNode(title, 0, []);
            foreach (var (index, path) in menus.Index())
            {
                var at = root;
                string[] names = path.Split('/');
                foreach (string name in names[..^1]) at = at.Branch(name, index);
                at.Children.Add(new(names[^1], index, []));
            }
            return root;
        }

        MenuNode Branch(string name, int index)
        {
            if (Children.Find(child => child.Name == name && !child.IsLeaf) is { } there) return there;
            Children.Add(new(name, index, []));
            return Children[^1];
        }
    }

    /// <summary>The menus stay until the caller closes them.</summary>
    /// <param name="callback">Gets the position of the path that was chosen.</param>
    public static void OpenTree(string title, IReadOnlyList<string> menus, Action<int> callback) => ShowTree(MenuNode.Parse(title, menus), callback);

    static void ShowTree(MenuNode node, Action<int> callback) => Open(node.Name, [.. node.Children.Select(child => Item.Button(child.Name, _ =>
    {
        if (child.IsLeaf) callback(child.Index);
        else ShowTree(child, callback);
    }, keepOpen: true))], 0);
}
