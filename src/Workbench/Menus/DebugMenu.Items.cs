namespace Quorlane.Workbench;

public sealed partial class DebugMenu
{
    public enum ItemType { Button, ValueBox, SelectBox, Separator }

    /// <summary>An entry of a menu.</summary>
    /// <param name="KeepOpen">Whether the menu stays open after the entry is pressed.</param>
    /// <param name="Silent">Whether pressing the entry makes no sound.</param>
    public sealed record Item(string Title, Action<Item>? OnClick, bool KeepOpen, bool Silent = false)
    {
        public ItemType Type { get; private init; }

        /// <summary>The index of the entry in the menu.</summary>
        public int Index { get; internal set; }

        public int Value { get; set; }
        public int Min { get; private init; }
        public int Max { get; private init; }
        public string StringValue { get; set; } = "";
        public IReadOnlyList<string> StringChoices { get; private init; } = [];

        public static Item Button(string title, Action<Item>? onClick, bool keepOpen) => new(title, onClick, keepOpen);
        public static Item ValueBox(string title, int val, int min, int max, Action<Item>? onClick) =>
            new(title, onClick, KeepOpen: true) { Type = ItemType.ValueBox, Value = val, Min = min, Max = max };
        public static Item SelectBox(string title, string val, IReadOnlyList<string> choices, Action<Item>? onClick) =>
            new(title, onClick, KeepOpen: true) { Type = ItemType.SelectBox, StringValue = val, StringChoices = choices };
        public static Item Separator(string title) => new(title, OnClick: null, KeepOpen: true) { Type = ItemType.Separator };
    }
}
