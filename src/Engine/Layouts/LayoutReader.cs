using System.Numerics;
using System.Xml.Linq;

namespace Quorlane.Engine;

/// <summary>Marks the object that takes further children. If another layout copies this layout and adds children, they go into this object.</summary>
public sealed class Slot : Component;

/// <summary>
/// Creates a template object from a layout file. Each element becomes an object with components, and its attributes set their properties.
/// <para>A layout with the attribute "like" begins as a copy of another layout, and then changes this copy.</para>
/// <para>Mistakes are reported with file and line, and the rest of the layout is still built.</para>
/// </summary>
public sealed class LayoutReader
{
    /// <summary>The layout files that this thread is reading now: each file uses the next one. Used to notice a layout that uses itself.</summary>
    [ThreadStatic] static Stack<string>? filesInProgress;

    readonly string file;
    readonly Action<LayoutProblem> report;
    /// <summary>Attributes that refer to other objects. They are applied at the end, when all objects exist.</summary>
    readonly List<Action> references = [];
    /// <summary>All components that the layout has added, with their places in the file.</summary>
    readonly List<(Component Component, XObject Where)> createdComponents = [];
    SceneObject root = null!;

    LayoutReader(string file, Action<LayoutProblem> report)
    {
        this.file = file;
        this.report = report;
    }

    /// <summary>Creates a template object from the text of a layout file.</summary>
    /// <param name="report">Called with each mistake in the file.</param>
    public static SceneObject Read(string text, string name, string file, Action<LayoutProblem> report)
    {
        filesInProgress ??= [];
        if (filesInProgress.Contains(file)) throw new InvalidDataException("The layout would contain itself.");
        filesInProgress.Push(file);
        try { return new LayoutReader(file, report).Read(text, name); }
        finally { filesInProgress.Pop(); }
    }

    SceneObject Read(string text, string name)
    {
        root = SceneObject.Template(name);
        if (LayoutXml.Parse(text, file, report) is { } xml)
        {
            // With the attribute "like", the layout begins as a copy of another layout, and then changes this copy.
            bool isLikeOther = xml.Attribute("like") != null;
            if (!isLikeOther) FillObject(root, xml);
            else if (CopyLayoutNamedBy(xml, "like") is { } copy)
            {
                root = copy;
                copy.Name = name;
                ApplyToCopy(copy, xml);
            }
            // Set the properties that refer to other objects, which all exist now.
            foreach (var setReference in references) setReference();
            foreach (var (component, where) in createdComponents) ReportMissingParts(component, where);
        }
        return root;
    }

    void FillObject(SceneObject target, XElement xml)
    {
        target.GetOrAddRect();
        string element = xml.Name.LocalName;
        // An element such as <button> stands for the components that belong to it.
        if (LayoutVocabulary.FindElement(element) is { } types) foreach (var type in types) AddOnce(target, xml, type);
        else Report(xml, $"There is no element <{element}>.");
        // Rows and columns have the same component, a Stack.
        if (element == "column") target.Get<Stack>()!.Vertical = true;
        FillAttributes(target, xml);
        AddChildren(target, xml);
    }

    /// <summary>Reads the elements inside the element of an object: children, further components, and changes to its parts.</summary>
    /// <param name="partsRoot">The object whose parts the "set" elements change; null to change the parts of <paramref name="target"/>.</param>
    void AddChildren(SceneObject target, XElement xml, SceneObject? partsRoot = null)
    {
        foreach (var child in xml.Elements())
        {
            string element = child.Name.LocalName;
            if (element == "component") AddComponent(target, child);
            // A "set" element changes a part that the object already has, for example from another layout.
            else if (element == "set") ChangePart(partsRoot ?? target, child);
            else if (element == "use") AddCopy(target, child);
            else FillObject(new SceneObject(NameOf(child), target), child);
        }
        // Text between the tags of an element means the same as the attribute "text".
        string innerText = xml.HasElements ? "" : xml.Value.Trim();
        if (innerText != "") SetMember(target, target.Components, xml, "text", innerText);
    }

    static string[] ComponentsOf(XElement xml) => (xml.Attribute("component")?.Value ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries);
    static string NameOf(XElement xml) => xml.Attribute("name")?.Value ?? xml.Name.LocalName;

    /// <summary>Adds a copy of another layout below the parent.</summary>
    void AddCopy(SceneObject parent, XElement xml)
    {
        if (CopyLayoutNamedBy(xml, "layout") is not { } copy) return;
        copy.SetParent(parent, keepWorld: false);
        if (xml.Attribute("name") is { } name) copy.Name = name.Value;
        ApplyToCopy(copy, xml);
    }

    /// <summary>Returns a copy of the layout that an attribute names; null if there is none.</summary>
    SceneObject? CopyLayoutNamedBy(XElement xml, string attribute)
    {
        string path = xml.Attribute(attribute)?.Value ?? "";
        if (Bundles.Find<SceneObject>(path) is not { } template)
        {
            Report(xml, $"There is no layout \"{path}\".");
            return null;
        }
        // Find the component classes that the XML element lists. In the copied layout, each class replaces the component from which it derives.
        var componentTypes = ComponentsOf(xml).Select(LayoutVocabulary.FindComponent).OfType<Type>();
        return template.CopyAsTemplate([.. componentTypes]);
    }

    /// <summary>Applies the attributes and children of an element to a copy of a layout. Children go into its slot or, without one, below its root.</summary>
    void ApplyToCopy(SceneObject copy, XElement xml)
    {
        FillAttributes(copy, xml);
        var slot = copy.GetBelow<Slot>().FirstOrDefault()?.Object;
        AddChildren(slot ?? copy, xml, partsRoot: copy);
    }

    /// <summary>Changes a part of an object, for example a part that was copied from another layout.</summary>
    void ChangePart(SceneObject within, XElement xml)
    {
        // This is a path such as "Body/Title", or only the name of an object at any depth.
        string pathOrName = NameOf(xml);
        var part = within.FindPath(pathOrName) ?? within.Find(pathOrName);
        if (part != null)
        {
            FillAttributes(part, xml);
            AddChildren(part, xml);
        }
        else Report(xml, $"There is no \"{pathOrName}\" below \"{within.Name}\".");
    }

    /// <summary>Adds a component that has an element of its own, and sets its members.</summary>
    void AddComponent(SceneObject target, XElement xml)
    {
        string name = xml.Attribute("type")?.Value ?? "";
        if (Attach(target, xml, name) is not { } component) return;
        foreach (var attribute in xml.Attributes())
            if (attribute.Name != "type") SetMember(target, [component], attribute, attribute.Name.LocalName, attribute.Value);
    }

    /// <summary>Adds the component of that name to an object, unless the object has one already.</summary>
    Component? Attach(SceneObject target, XObject where, string name)
    {
        if (LayoutVocabulary.FindComponent(name) is { } type) return AddOnce(target, where, type);
        Report(where, $"There is no component {name}.");
        return null;
    }

    /// <summary>Returns the component of that type on an object. Adds it if there is none.</summary>
    Component AddOnce(SceneObject target, XObject where, Type type)
    {
        if (target.Components.FirstOrDefault(c => c.GetType() == type) is { } existing) return existing;
        var component = target.Add((Component)Activator.CreateInstance(type)!);
        createdComponents.Add((component, where));
        return component;
    }

    /// <summary>Reports each part that the code of a component needs and that the layout does not name.</summary>
    void ReportMissingParts(Component component, XObject where)
    {
        foreach (var member in AuthoredMember.Of(component.GetType()))
            if (member.IsNeeded && member.Read(component) == null) Report(where, $"{component.GetType().Name} needs a {member.Name}.");
    }

    /// <summary>Adds the components that an element lists, and applies its attributes and those of its styles.</summary>
    void FillAttributes(SceneObject target, XElement xml)
    {
        foreach (string name in ComponentsOf(xml)) Attach(target, xml, name);
        foreach (var (name, (text, where)) in ValuesOf(xml).OrderBy(v => LayoutPlacement.Rank(v.Key)))
        {
            // The "size" of a text is its font size. Its rectangle has a "width" and a "height" instead.
            bool isFontSize = name == "size" && target.Get<Label>() != null;
            try
            {
                if (!isFontSize && LayoutPlacement.Set(target, name, text)) continue;
            }
            catch (FormatException error)
            {
                Report(where, $"{name}: {error.Message}");
                continue;
            }
            SetMember(target, target.Components, where, name, text);
        }
    }

    /// <summary>Returns the attributes of an element and of its styles, by name. The attributes of the element replace those of its styles.</summary>
    Dictionary<string, (string Text, XObject Where)> ValuesOf(XElement xml)
    {
        var values = new Dictionary<string, (string Text, XObject Where)>();
        foreach (string style in (xml.Attribute("style")?.Value ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            if (Theme.Current.FindStyle(style) is not { } attributes)
            {
                Report(xml, $"The theme has no style \"{style}\".");
                continue;
            }
            foreach (var (name, text) in attributes) values[name] = (text, xml);
        }
        foreach (var attribute in xml.Attributes())
        {
            string name = attribute.Name.LocalName;
            if (name is not ("name" or "component" or "style" or "layout" or "like")) values[name] = (attribute.Value, attribute);
        }
        return values;
    }

    /// <summary>Sets the member of that name in each of the given components that has it.</summary>
    void SetMember(SceneObject target, IReadOnlyList<Component> components, XObject where, string name, string text)
    {
        bool found = false;
        foreach (var component in components)
        {
            if (AuthoredMember.Find(component.GetType(), name) is not { } member) continue;
            found = true;
            try { WriteMember(member, component, target, where, text); }
            catch (FormatException error)
            {
                Report(where, $"{name}: {error.Message}");
                // Show a bright checkerboard in place of the picture, so that the mistake is visible in the game.
                if (member.Type == typeof(Sprite)) member.Write(component, Sprite.Missing);
            }
        }
        if (!found) Report(where, $"Nothing on \"{target.Name}\" has a member \"{name}\".");
    }

    void WriteMember(AuthoredMember member, Component component, SceneObject target, XObject where, string text)
    {
        // Calls and references can name objects that do not exist yet, so they are only set at the end.
        if (member.Type == typeof(UiEvent)) references.Add(() => Bind((UiEvent)member.Read(component)!, target, where, text));
        else if (member.Type == typeof(UiEvent[])) references.Add(() => BindEach((UiEvent[])member.Read(component)!, target, where, text));
        else if (IsReference(member.Type)) references.Add(() => SetReference(member, component, target, where, text));
        else member.Write(component, ValueReader.Read(member.Type, text));
    }

    /// <summary>Returns whether a value of this type is read at the end, when all objects exist.</summary>
    internal static bool IsReference(Type type) => IsSceneThing(type) || ElementOf(type) != null;
    /// <summary>Returns whether the type is that of a scene object or of a component.</summary>
    internal static bool IsSceneThing(Type type) => type == typeof(SceneObject) || type.IsAssignableTo(typeof(Component));

    /// <summary>Returns the type of the items in an array or a list; null for other types.</summary>
    static Type? ElementOf(Type type)
    {
        if (type.IsArray) return type.GetElementType();
        bool isList = type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>);
        return isList ? type.GetGenericArguments()[0] : null;
    }

    /// <summary>Sets a member to the object or component at a path, or to the list of those at several paths.</summary>
    void SetReference(AuthoredMember member, Component component, SceneObject target, XObject where, string text)
    {
        try
        {
            var itemType = ElementOf(member.Type);
            object? value = itemType == null ? Find(target, member.Type, text) : ReadItems(member.Type, itemType, target, text);
            member.Write(component, value);
        }
        catch (FormatException error) { Report(where, $"{member.Name}: {error.Message}"); }
    }

    /// <summary>Reads an array or a list, whose items are separated by commas.</summary>
    object? ReadItems(Type arrayOrList, Type itemType, SceneObject target, string text)
    {
        string[] itemTexts = text.Split(',', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
        object?[] items = Array.ConvertAll(itemTexts, item => IsSceneThing(itemType) ? Find(target, itemType, item) : ValueReader.Read(itemType, item));
        var array = Array.CreateInstance(itemType, items.Length);
        items.CopyTo(array, 0);
        // The constructor of a list takes its items as an array.
        return arrayOrList.IsArray ? array : Activator.CreateInstance(arrayOrList, array);
    }

    /// <summary>Returns the object at a path, or its component of the given type.</summary>
    object Find(SceneObject from, Type type, string path)
    {
        var found = FindAtPath(from, path) ?? throw new FormatException($"There is no \"{path}\" below \"{from.Name}\".");
        if (type == typeof(SceneObject)) return found;
        return found.Components.FirstOrDefault(type.IsInstanceOfType) ?? throw new FormatException($"\"{path}\" has no {type.Name}.");
    }

    /// <summary>Returns the object at a path, such as "../Button"; null if there is none. "/" is the root of the layout.</summary>
    SceneObject? FindAtPath(SceneObject from, string path)
    {
        if (path.StartsWith('/'))
        {
            from = root;
            path = path[1..];
        }
        while (path.StartsWith("..") && from.Parent != null)
        {
            from = from.Parent;
            path = path[2..].TrimStart('/');
        }
        return path is "" or "." ? from : from.FindPath(path);
    }

    /// <summary>Binds a call to each event. The calls are separated by commas. An empty call leaves its event as it is.</summary>
    void BindEach(UiEvent[] targets, SceneObject from, XObject where, string text)
    {
        foreach (var (target, call) in targets.Zip(text.Split(',', StringSplitOptions.TrimEntries)))
            if (call != "") Bind(target, from, where, call);
    }

    void Bind(UiEvent target, SceneObject from, XObject where, string text)
    {
        try { target.Bind(CallReader.Read(text, from, Find)); }
        catch (FormatException error) { Report(where, error.Message); }
    }

    void Report(XObject where, string message) => report(LayoutXml.Problem(file, where, message));
}
