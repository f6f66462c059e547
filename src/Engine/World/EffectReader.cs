/*
 * Builds an object tree from the XML text of an effect. Read makes the root object, gives it an
 * Effect and adds one child object per element, and Fill copies the attributes of an element to an
 * object and its component. Problems go to the report callback that both share.
 */
using System.Numerics;
using System.Xml.Linq;

namespace Quorlane.Engine;

/// <summary>Reads an effect file, which contains the settings of the effect and an element for each emitter.</summary>
sealed class EffectReader
{
    readonly string file;
    readonly Action<LayoutProblem> report;

    EffectReader(string file, Action<LayoutProblem> report)
    {
        this.file = file;
        this.report = report;
    }

    public static SceneObject Read(string text, string name, string file, Action<LayoutProblem> report)
    {
        var reader = new EffectReader(file, report);
        var root = SceneObject.Template(name);
        // If the text yields no XML, the caller still gets an object, but one without an Effect
        // component.
        if (LayoutXml.Parse(text, file, report) is not { } xml) return root;
        reader.Fill(root, root.Add<Effect>(), xml);
        foreach (var child in xml.Elements())
        {
            // An emitter without a name attribute is called "emitter", after its element.
            var emitter = new SceneObject(child.Word("name") ?? child.Name.LocalName, root);
            if (child.Name == "emitter") reader.Fill(emitter, emitter.Add<ParticleEmitter>(), child);
            else report(LayoutXml.Problem(file, child, $"An effect holds emitter, not {child.Name}."));
        }
        return root;
    }

    void Fill(SceneObject target, Component component, XElement xml)
    {
        // The name is left out because it belongs to the object, which Read has already named.
        foreach (var attribute in xml.Attributes().Where(a => a.Name != "name"))
            LayoutXml.Try(file, attribute, report, () =>
            {
                string name = attribute.Name.LocalName;
                // "at" and "turn" set the object itself, and are tested first, so a component
                // member with either name can't be reached from here.
                if (name == "at") target.Position = (Vector3)ValueReader.Read(typeof(Vector3), attribute.Value)!;
                else if (name == "turn") target.Angles = (Vector3)ValueReader.Read(typeof(Vector3), attribute.Value)!;
                else if (AuthoredMember.Find(component.GetType(), name) is { } member) member.Write(component, ValueReader.Read(member.Type, attribute.Value));
                else throw new FormatException($"{component.GetType().Name} has no member \"{name}\".");
            });
    }
}
