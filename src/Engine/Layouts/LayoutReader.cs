using System.Numerics;
using System.Xml.Linq;

namespace Quorlane.Engine;

/// <summary>Marks the place inside a layout where the children go that a user of the layout writes.</summary>
public sealed class Slot : Component;

/// <summary>
/// Builds a template from a layout file. Each element makes an object with the components of its name; its attributes are read, in this order,
/// as placement, as members of those components, and as words of its style before its own. A layout "like" another one begins as a copy of it,
/// in which a component takes the place of the one that it derives from.
/// What is wrong is reported with file and line, and the rest is built all the same. So is what a component needs and nobody names.
/// </summary>
public sealed class LayoutReader
{
    /// <summary>What this thread has begun to read, each for the one before it.</summary>
    [ThreadStatic] static Stack<string>? begun;

    readonly string file;
    readonly Action<LayoutProblem> report;
    readonly List<Action> references = [];
    readonly List<(Component Component, XObject Where)> written = [];
    SceneObject root = null!;

    LayoutReader(string file, Action<LayoutProblem> report)
    {
        this.file = file;
        this.report = report;
    }

    public static SceneObject Read(string text, string name, string file, Action<LayoutProblem> report)
    {
        begun ??= [];
        if (begun.Contains(file)) throw new InvalidDataException("The layout would contain itself.");
        begun.Push(file);
        try { return new LayoutReader(file, report).Read(text, name); }
        finally { begun.Pop(); }
    }

    SceneObject Read(string text, string name)
    {
        root = SceneObject.Template(name);
        if (LayoutXml.Parse(text, file, report) is { } xml)
        {
            if (xml.Attribute("like") == null) Fill(root, xml);
            else if (CopyNamed(xml, "like") is { } copy)
            {
                root = copy;
                copy.Name = name;
                Extend(copy, xml);
            }
            foreach (var resolve in references) resolve();
            foreach (var (component, where) in written) CheckNeeds(component, where);
        }
        return root;
    }

    void Fill(SceneObject at, XElement xml)
    {
        at.NeedRect();
        string element = xml.Name.LocalName;
        if (LayoutVocabulary.FindElement(element) is { } types) foreach (var type in types) AddOnce(at, xml, type);
        else Report(xml, $"There is no element <{element}>.");
        if (element == "column") at.Get<Stack>()!.Vertical = true;
        FillAttributes(at, xml);
        AddChildren(at, xml);
    }

    /// <param name="whole">What "set" finds parts of; the object itself if not given.</param>
    void AddChildren(SceneObject at, XElement xml, SceneObject? whole = null)
    {
        foreach (var child in xml.Elements())
        {
            string element = child.Name.LocalName;
            if (element == "component") AddComponent(at, child);
            else if (element == "set") Change(whole ?? at, child);
            else if (element == "use") Use(at, child);
            else Fill(new SceneObject(NameOf(child), at), child);
        }
        // Text between the tags is the text itself.
        if (!xml.HasElements && xml.Value.Trim() is { Length: > 0 } words) SetMember(at, at.Components, xml, "text", words);
    }

    static string[] ComponentsOf(XElement xml) => (xml.Attribute("component")?.Value ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries);
    static string NameOf(XElement xml) => xml.Attribute("name")?.Value ?? xml.Name.LocalName;

    /// <summary>Puts a copy of another layout here.</summary>
    void Use(SceneObject parent, XElement xml)
    {
        if (CopyNamed(xml, "layout") is not { } copy) return;
        copy.SetParent(parent, keepWorld: false);
        if (xml.Attribute("name") is { } name) copy.Name = name.Value;
        Extend(copy, xml);
    }

    SceneObject? CopyNamed(XElement xml, string attribute)
    {
        string path = xml.Attribute(attribute)?.Value ?? "";
        if (Bundles.Find<SceneObject>(path) is { } template) return template.CopyAsTemplate([.. ComponentsOf(xml).Select(LayoutVocabulary.FindComponent).OfType<Type>()]);
        Report(xml, $"There is no layout \"{path}\".");
        return null;
    }

    /// <summary>Attributes change the root of another layout's copy, "set" its parts, and other children go into its slot.</summary>
    void Extend(SceneObject copy, XElement xml)
    {
        FillAttributes(copy, xml);
        AddChildren(copy.GetBelow<Slot>().FirstOrDefault()?.Object ?? copy, xml, copy);
    }

    /// <summary>Changes an object that a used layout brought.</summary>
    void Change(SceneObject within, XElement xml)
    {
        string path = NameOf(xml);
        if ((within.FindPath(path) ?? within.Find(path)) is { } found)
        {
            FillAttributes(found, xml);
            AddChildren(found, xml);
        }
        else Report(xml, $"There is no \"{path}\" below \"{within.Name}\".");
    }

    void AddComponent(SceneObject at, XElement xml)
    {
        string name = xml.Attribute("type")?.Value ?? "";
        if (Attach(at, xml, name) is not { } component) return;
        foreach (var attribute in xml.Attributes())
            if (attribute.Name != "type") SetMember(at, [component], attribute, attribute.Name.LocalName, attribute.Value);
    }

    Component? Attach(SceneObject at, XObject where, string name)
    {
        if (LayoutVocabulary.FindComponent(name) is { } type) return AddOnce(at, where, type);
        Report(where, $"There is no component {name}.");
        return null;
    }

    Component AddOnce(SceneObject at, XObject where, Type type)
    {
        if (at.Components.FirstOrDefault(c => c.GetType() == type) is { } there) return there;
        var component = at.Add((Component)Activator.CreateInstance(type)!);
        written.Add((component, where));
        return component;
    }

    /// <summary>Code trusts a part that is declared to be there, so its author must hear of one that nobody named.</summary>
    void CheckNeeds(Component component, XObject where)
    {
        foreach (var member in AuthoredMember.Of(component.GetType()))
            if (member.IsNeeded && member.Read(component) == null) Report(where, $"{component.GetType().Name} needs a {member.Name}.");
    }

    void FillAttributes(SceneObject at, XElement xml)
    {
        foreach (string name in ComponentsOf(xml)) Attach(at, xml, name);
        var values = new Dictionary<string, (string Text, XObject Where)>();
        foreach (string style in (xml.Attribute("style")?.Value ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            if (Theme.Current.FindStyle(style) is not { } words) { Report(xml, $"The theme has no style \"{style}\"."); continue; }
            foreach (var (name, text) in words) values[name] = (text, xml);
        }
        foreach (var attribute in xml.Attributes())
            if (attribute.Name.LocalName is not ("name" or "component" or "style" or "layout" or "like")) values[attribute.Name.LocalName] = (attribute.Value, attribute);
        foreach (var (name, (text, where)) in values.OrderBy(v => LayoutPlacement.Rank(v.Key)))
        {
            // The size of a text is that of its letters; its box has a width and a height.
            bool ofLetters = name == "size" && at.Get<Label>() != null;
            try { if (!ofLetters && LayoutPlacement.Set(at, name, text)) continue; }
            catch (FormatException error) { Report(where, $"{name}: {error.Message}"); continue; }
            SetMember(at, at.Components, where, name, text);
        }
    }

    /// <summary>Fills the member of that name in every given component that has one.</summary>
    void SetMember(SceneObject at, IReadOnlyList<Component> components, XObject where, string name, string text)
    {
        bool found = false;
        foreach (var component in components)
        {
            if (AuthoredMember.Find(component.GetType(), name) is not { } member) continue;
            found = true;
            try
            {
                if (member.Type == typeof(UiEvent)) references.Add(() => Bind((UiEvent)member.Read(component)!, at, where, text));
                else if (member.Type == typeof(UiEvent[])) references.Add(() => BindEach((UiEvent[])member.Read(component)!, at, where, text));
                else if (IsReference(member.Type)) references.Add(() => Refer(member, component, at, where, text));
                else member.Write(component, ValueReader.Read(member.Type, text));
            }
            catch (FormatException error)
            {
                Report(where, $"{name}: {error.Message}");
                if (member.Type == typeof(Sprite)) member.Write(component, Sprite.Missing);
            }
        }
        if (!found) Report(where, $"Nothing on \"{at.Name}\" has a member \"{name}\".");
    }

    internal static bool IsReference(Type type) => IsSceneThing(type) || ElementOf(type) != null;
    internal static bool IsSceneThing(Type type) => type == typeof(SceneObject) || type.IsAssignableTo(typeof(Component));

    static Type? ElementOf(Type type) => type.IsArray ? type.GetElementType()
        : type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>) ? type.GetGenericArguments()[0] : null;

    /// <summary>Reads a path, or several parted by commas for an array or a list.</summary>
    void Refer(AuthoredMember member, Component component, SceneObject at, XObject where, string text)
    {
        try
        {
            if (ElementOf(member.Type) is not { } element) { member.Write(component, Find(at, member.Type, text)); return; }
            var items = text.Split(',', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries)
                .Select(part => IsSceneThing(element) ? Find(at, element, part) : ValueReader.Read(element, part)).ToArray();
            var array = Array.CreateInstance(element, items.Length);
            items.CopyTo(array, 0);
            member.Write(component, member.Type.IsArray ? array : Activator.CreateInstance(member.Type, array));
        }
        catch (FormatException error) { Report(where, $"{member.Name}: {error.Message}"); }
    }

    object Find(SceneObject from, Type type, string path)
    {
        var at = Follow(from, path) ?? throw new FormatException($"There is no \"{path}\" below \"{from.Name}\".");
        if (type == typeof(SceneObject)) return at;
        return at.Components.FirstOrDefault(type.IsInstanceOfType) ?? throw new FormatException($"\"{path}\" has no {type.Name}.");
    }

    /// <summary>"." is the object itself, ".." the one above, "/" the layout's root; else names from child to child.</summary>
    SceneObject? Follow(SceneObject from, string path)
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

    /// <summary>One call for each event, parted by commas.</summary>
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
