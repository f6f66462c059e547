using System.Xml.Linq;

namespace Quorlane.Engine;

/// <summary>Reads a timeline file, in which each track contains its clips. After a mistake, the rest is still read.</summary>
public sealed class TimelineReader
{
    readonly string file;
    readonly Action<LayoutProblem> report;

    TimelineReader(string file, Action<LayoutProblem> report)
    {
        this.file = file;
        this.report = report;
    }

    public static Timeline Read(string text, string name, string file, Action<LayoutProblem> report)
    {
        var timeline = new Timeline(name);
        if (LayoutXml.Parse(text, file, report) is { } xml) new TimelineReader(file, report).ReadTracks(xml, timeline.Tracks.Add);
        return timeline;
    }

    void ReadTracks(XElement xml, Action<TimelineTrack> add)
    {
        foreach (var child in xml.Elements()) Try(child, () => add(ReadTrack(child)));
    }

    TimelineTrack ReadTrack(XElement xml)
    {
        string element = xml.Name.LocalName;
        TimelineTrack track = element switch
        {
            "group" => new GroupTrack(),
            "animation" => new AnimationTrack(),
            "activation" => new ActivationTrack(),
            "track" => Make<TimelineTrack>(xml.Word("type") ?? nameof(PlayableTrack)),
            _ => throw new FormatException($"A timeline holds group, animation, activation and track, not {element}."),
        };
        SetMembersExcept(track, xml, "type");
        if (track is GroupTrack group) ReadTracks(xml, group.Add);
        else foreach (var child in xml.Elements()) Try(child, () => track.Clips.Add(ReadClip(track, child)));
        return track;
    }

    TimelineClip ReadClip(TimelineTrack track, XElement xml)
    {
        ClipAsset asset = track switch
        {
            // A clip with child elements contains its own motion. Without them, it plays a motion from a motion set.
            AnimationTrack => new MotionClip { Own = xml.HasElements ? MotionReader.ReadParts(xml, xml.Number("length"), file, report) : null },
            ActivationTrack => new ActivationClip(),
            // In other tracks, the type of the clip is in the attribute "type", or it is the name of the element.
            _ when xml.Name == "clip" => Make<ClipAsset>(xml.Word("type") ?? throw new FormatException("The clip needs a type.")),
            _ => Make<ClipAsset>(xml.Name.LocalName),
        };
        SetMembersExcept(asset, xml, "type", "at", "length", "fadein", "fadeout");
        return new(asset, xml.Number("at"), xml.Number("length")) { FadeIn = xml.Number("fadein"), FadeOut = xml.Number("fadeout") };
    }

    /// <summary>Creates a track or a clip by the name that its type has in content files.</summary>
    static T Make<T>(string type) where T : class =>
        LayoutVocabulary.FindType(type, typeof(T)) is { } found ? (T)Activator.CreateInstance(found)! : throw new FormatException($"There is no {typeof(T).Name} called {type}.");

    /// <summary>Sets the members of a track or a clip to the attributes of its element.</summary>
    /// <param name="otherAttributes">The names of attributes that are not members.</param>
    void SetMembersExcept(object thing, XElement xml, params string[] otherAttributes)
    {
        foreach (var attribute in xml.Attributes())
            if (!otherAttributes.Contains(attribute.Name.LocalName)) Try(attribute, () =>
            {
                var member = AuthoredMember.Find(thing.GetType(), attribute.Name.LocalName)
                    ?? throw new FormatException($"{thing.GetType().Name} has no member \"{attribute.Name}\".");
                member.Write(thing, ValueReader.Read(member.Type, attribute.Value));
            });
    }

    void Try(XObject where, Action read) => LayoutXml.Try(file, where, report, read);
}
