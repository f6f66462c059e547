using System.Reflection;
using System.Text.RegularExpressions;
using Quorlane.Engine;
using Quorlane.GameCore.Data;
using Quorlane.GameCore.Stories;
using Quorlane.Rules;

namespace Quorlane.TestScenes;

/// <summary>
/// Finds parts of the game that miss their other half: columns that screens read but no row fills, handlers that no layout binds, paths without a
/// layout, and hints that wait for an event that does not exist. Reads all of them from code and content, so there is no list to maintain.
/// </summary>
sealed partial class LooseEnds
{
    const BindingFlags All = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static | BindingFlags.DeclaredOnly;

    static readonly Assembly client = typeof(Client.GameData).Assembly, records = typeof(IKorvo).Assembly;
    static readonly Assembly[] game = [client, records, typeof(MasterTables).Assembly, typeof(BackendService.Requests).Assembly];

    /// <summary>The members and texts that each method of the game uses.</summary>
    readonly Dictionary<MethodBase, List<object>> code = game.SelectMany(CodeReader.MethodsOf).ToDictionary(method => method, method => CodeReader.Read(method).ToList());

    /// <summary>The methods that layouts bind to events.</summary>
    readonly List<BoundCall> bound =
    [
        .. from name in Bundles.Available.ToArray()
           let bundle = Bundles.Load(name)
           from asset in bundle.Contents.Where(asset => asset.Kind == typeof(SceneObject)).ToArray()
           from part in bundle.Find<SceneObject>(asset.Name)?.Tree() ?? []
           from component in part.Components
           from property in component.GetType().GetProperties()
           where property.PropertyType == typeof(UiEvent) || property.PropertyType == typeof(UiEvent[])
           from happening in property.GetValue(component) as UiEvent[] ?? [(UiEvent)property.GetValue(component)!]
           where happening.Bound != null
           select happening.Bound,
    ];

    public IEnumerable<string> Find() => [.. EmptyColumns(), .. IdleHandlers(), .. MissingLayouts(), .. LostHints()];

    IEnumerable<string> EmptyColumns()
    {
        var read = new HashSet<MemberInfo>();
        var readers = new Queue<MethodBase>(code.Keys.Where(method => method.Module.Assembly == client));
        while (readers.TryDequeue(out var reader))
            foreach (var member in code[reader].OfType<MemberInfo>())
                if (read.Add(member) && member is MethodInfo next && next.Module.Assembly == records && code.ContainsKey(next)) readers.Enqueue(next);
        return from table in MasterTables.Shared.All
               from field in table.RowType.GetFields(BindingFlags.Public | BindingFlags.Instance)
               where read.Contains(field) && IsEmpty(table, field) && !IsLastWordOfCell(table, field)
               select $"{table.Source.Files.Replace(" ", ".tsv, ")}.tsv: screens read {field.Name}, but no row fills it.";
    }

    static bool IsEmpty(MasterTable table, FieldInfo column) => table.KeysInOrder.TrueForAll(key => IsEmpty(column.GetValue(table.Find(key)!)!));

    /// <summary>
    /// Returns whether the column is a later word of a cell whose earlier words are filled. Cells may leave out their last words, so the column may
    /// be empty.
    /// </summary>
    static bool IsLastWordOfCell(MasterTable table, FieldInfo column) => column.GetCustomAttribute<ColumnAttribute>() is { Word: > 0 } last
        && table.RowType.GetFields().Any(other => !IsEmpty(table, other)
            && other.GetCustomAttributes<ColumnAttribute>().Any(word => word.Name == last.Name && word.Word < last.Word));

    static bool IsEmpty(object value) => value is Array values ? values.Cast<object>().All(IsEmpty) : Convert.ToDouble(value) == 0;

    IEnumerable<string> IdleHandlers()
    {
        var used = code.Values.SelectMany(members => members).Concat(bound.Select(call => CodeReader.Declared(call.Method))).ToHashSet();
        return from type in client.GetTypes()
               where type.IsSubclassOf(typeof(Component)) && !CanBeReached(type)
               from method in type.GetMethods(BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly)
               where Handler().IsMatch(method.Name) && !method.IsVirtual && !used.Contains(method)
               select $"{type.Name}.{method.Name} handles an event, but no layout binds it.";
    }

    /// <summary>Returns whether the type has an Instance that all classes can use. Handlers of such a type may be unused.</summary>
    static bool CanBeReached(Type type) => type.GetProperty("Instance", BindingFlags.Public | BindingFlags.Static | BindingFlags.FlattenHierarchy) != null;

    IEnumerable<string> MissingLayouts()
    {
        var spoken = from method in code from text in method.Value.OfType<string>() select (Path: text, Place: (MemberInfo)method.Key);
        var names = from type in client.GetTypes() from field in type.GetFields(All) where field.IsLiteral
                    select (Path: field.GetRawConstantValue() as string ?? "", Place: (MemberInfo)field);
        var opened = from call in bound where call.Argument is string select (Path: (string)call.Argument!, Place: (MemberInfo)call.Method);
        return from use in spoken.Concat(names).Concat(opened)
               where LayoutPath().IsMatch(use.Path)
               group use.Place by use.Path.Split('?')[0].ToLowerInvariant() into uses
               where HasLayouts(uses.Key.Split('/')[0]) && Bundles.Find<SceneObject>(uses.Key) == null
               select $"{uses.First().DeclaringType!.Name} names the layout \"{uses.Key}\", which does not exist.";
    }

    /// <summary>
    /// Returns a message for each word in hints.tsv that does not exist. The game reads these cells as plain texts, so it does not notice such
    /// mistakes.
    /// </summary>
    IEnumerable<string> LostHints()
    {
        var spoken = code.Values.SelectMany(members => members).OfType<string>().ToHashSet();
        string[] deeds = [.. Enum.GetNames<Act>(), .. Enum.GetNames<Purpose>(), .. Enum.GetNames<ItemKind>()];
        return from hint in Hint.All
               from cell in ((string Word, bool IsKnown)[])
               [
                   (hint.Trigger, spoken.Contains(hint.Trigger)), (hint.After, hint.After == "" || GameTables.Shared.Dungeons.Find(hint.After) != null),
                   (hint.Unless, hint.Unless == "" || Hint.Find(Crc32.Of(hint.Unless)) != null),
                   (hint.Deed, hint.Deed == "" || hint.Deed.Split(' ').All(word => deeds.Contains(word) || spoken.Contains(word))),
               ]
               where !cell.IsKnown
               select $"{RowCheck.PlaceOf(hint.Code, "hints")}: \"{cell.Word}\" does not exist.";
    }

    static bool HasLayouts(string bundle) => Bundles.Available.Contains(bundle) && Bundles.Load(bundle).Contents.Any(asset => asset.Kind == typeof(SceneObject));

    [GeneratedRegex("^On[A-Z]")]
    private static partial Regex Handler();

    [GeneratedRegex(@"^\w+(/\w+)+(\?|$)")]
    private static partial Regex LayoutPath();
}
