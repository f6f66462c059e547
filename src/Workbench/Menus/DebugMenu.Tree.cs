namespace Quorlane.Workbench;

// Menus with submenus. They are created from paths such as "物語/学校/はじまり".
public sealed partial class DebugMenu
{
    /// <summary>An entry in a menu with submenus. The menu is created from a list of paths, such as "Sound/Volume".</summary>
    /// <param name="Index">The index of the entry's path in that list. For a submenu, that of the first path that leads through it.</param>
    internal sealed record MenuNode(string Name, int Index, List<MenuNode> Children)
    {
        public bool IsLeaf => Children.Count == 0;

        /// <summary>Creates the menus from paths, such as "Sound/Volume" for the entry "Volume" in the menu "Sound".</summary>
        public static MenuNode Parse(string title, IEnumerable<string> menus)
        {
            var root = new MenuNode(title, 0, []);
            foreach (var (index, path) in menus.Index())
            {
                var menu = root;
                string[] names = path.Split('/');
                foreach (string name in names[..^1]) menu = menu.FindOrAddSubmenu(name, index);
                // The entry gets the index of its path, so that the caller learns which path was chosen.
                menu.Children.Add(new(names[^1], index, []));
            }
            return root;
        }

        MenuNode FindOrAddSubmenu(string name, int index)
        {
            if (Children.Find(child => child.Name == name && !child.IsLeaf) is { } existing) return existing;
            Children.Add(new(name, index, []));
            return Children[^1];
        }
    }

    /// <summary>Opens a menu with submenus. A choice does not close the menus.</summary>
    /// <param name="menus">The entries as paths, such as "Sound/Volume" for the entry "Volume" in the submenu "Sound".</param>
    /// <param name="callback">Called with the index of the chosen entry.</param>
    public static void OpenTree(string title, IReadOnlyList<string> menus, Action<int> callback) => ShowTree(MenuNode.Parse(title, menus), callback);

    static void ShowTree(MenuNode menu, Action<int> callback)
    {
        var items = menu.Children.Select(child => Item.Button(child.Name, _ => Choose(child), keepOpen: true));
        Open(menu.Name, [.. items], historyCount: 0);

        void Choose(MenuNode child)
        {
            if (child.IsLeaf) callback(child.Index);
            else ShowTree(child, callback);
        }
    }
}
