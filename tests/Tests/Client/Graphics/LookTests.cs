/*
 * Follows the looks named in the master tables to the things that must be loadable for them. The
 * path runs from a symbol in a row through GraphicsSystem to a file name, and from there through
 * Bundles.Find to a sprite, figure, clip or material. Some tests gather what is lacking in a list
 * and compare it with an empty one at the end, so that one run reports all gaps together. Others
 * check the lookups themselves: what an unknown symbol yields, which symbols are listed, and the
 * byte records that Bind writes.
 */
using System.Text;
using Quorlane.Client;
using Quorlane.Client.Graphics;
using Quorlane.Client.Native;
using Quorlane.Engine;
using Quorlane.GameCore.Data;
using Quorlane.GameCore.Presentation;
using Quorlane.Rules;
using static Quorlane.Client.Graphics.GraphicsSystem.DatabaseGetFileType;

namespace Quorlane.Tests;

/// <summary>Tests that everything exists that the rows of master tables name for the screen, such as pictures, models and movements.</summary>
public sealed class LookTests : GameDataTest
{
    static readonly MasterTables tables = MasterTables.Shared;

    /// <summary>
    /// A look that is not in the database gives an empty string instead of an exception, as the
    /// check with 12345 shows.
    /// </summary>
    static string File(uint look, GraphicsSystem.DatabaseGetFileType kind) => GraphicsSystem.Instance.GetFileNameFromNativeDatabase(look, kind);

    /// <summary>
    /// List icons share one bundle, and so do single pictures, except that a leader thumbnail lies
    /// in a bundle of its own name. The kind is tested first, so a list icon is sought in "icon"
    /// whatever its file is called.
    /// </summary>
    static string BundleOf(GraphicsSystem.DatabaseGetFileType kind, string file)
    {
        if (kind == ITEM_2D_LIST_ICON) return "icon";
        return file.StartsWith("LEADER_THUMBNAIL_") ? file : "itempicture";
    }

    static bool IsPicture(string bundle, string name) => Bundles.Find<Sprite>($"{bundle}/{name}") != null;

    [Fact]
    public void Everybody_has_a_figure_movements_and_a_face()
    {
        var missing = new List<string>();
        foreach (var row in tables.Rows<dg.creature.DataInfo>())
        {
            // The code of the row serves only to name the creature in the report; the files are
            // found through its GfxSymbol.
            string code = tables.Of<dg.creature.DataInfo>().CodeOf(row.Index)!, model = File(row.GfxSymbol, CHARACTER_BASE_FILE);
            string movements = File(row.GfxSymbol, CHARACTER_MOTION_BASE_FILE), standing = File(row.GfxSymbol, DRAMA_CHARACTER);
            var figure = Bundles.Find<SceneObject>($"{model}/{model}");
            Check(figure != null, "no figure");
            var waiting = Bundles.Find<ClipFile>($"{movements}/bd_wait00");
            // A clip moves bones by name, so each track needs a bone of that name in the figure.
            // If the clip is missing, the expression is null, which is not true, and the creature
            // is reported here as well.
            Check(waiting?.Tracks.All(track => figure?.Find(track.Bone) != null) == true, "other bones than its movements");
            Check(IsPicture("icon", File(row.GfxSymbol, DRAMA_CHARACTER_FACE)), "no face");
            // Creatures without a class need only a figure, movements and a face. The pictures
            // below are demanded only of those that have one.
            if (row.Xclass == 0) continue;
            // Four pictures lie together in the bundle named after the first. For "st_minato" they
            // would be "st_minato", "st_minato_1", "st_minato_2" and "st_minato_3".
            foreach (string part in new[] { "", "_1", "_2", "_3" }) Check(IsPicture(standing, standing + part), "no standing picture" + part);
            string glance = Data.GetCharacterCutInThumbnailName(row.ThumbnailId);
            string thumbnail = "LEADER_THUMBNAIL_" + Data.ConvertKorvoString(row.ThumbnailId);
            Check(IsPicture(glance, glance) && IsPicture(thumbnail, thumbnail), "no glance or thumbnail");

            // Declared inside the loop because it captures the code of the current row. It notes a
            // gap and goes on, so one creature can appear several times in the list.
            void Check(bool isRight, string lack)
            {
                if (!isRight) missing.Add($"{code}: {lack}");
            }
        }
        Assert.Empty(missing);
        Assert.Equal("st_minato", Data.GetCharacterOnePictureNameFromInDungeonParam(new() { index = Const.CreatureIndex.DEFAULT_HERO }));
        Assert.Equal("", File(12345, CHARACTER_BASE_FILE));
    }

    [Fact]
    public void Classes_have_icons_and_somebody_who_stands_for_them()
    {
        // Classes flagged as dummies are passed over, so they need neither icon nor
        // representative.
        foreach (var row in tables.Rows<dg.xclass.DataInfo>().Where(row => !((dg.xclass.Flags)row.Flags).HasFlag(dg.xclass.Flags.FLAGS_DUMMY)))
        {
            string thumbnail = Data.GetClassRepresentativeCharacterThumbnailName((dg.xclass.Index)row.Index);
            Assert.True(IsPicture(thumbnail, thumbnail), thumbnail);
            Assert.True(IsPicture("ui", "UI_ClassIcon_" + Data.ConvertKorvoString(row.ThumbnailId)), $"{row.Index}");
        }
    }

    [Fact]
    public void Skills_and_conditions_have_icons()
    {
        // Skill icons are named after the label of their row, while the name for a condition comes
        // from Data. All three groups get their prefix before they are joined, so that a single
        // check against the "icon" bundle serves them all.
        var skills = tables.Rows<dg.skill.icon.main.DataInfo>().Select(row => "Ui_SkillIconMain_" + row.LabelSymbol.Text);
        var conditions = tables.Rows<dg.status.DataInfo>().Select(row => Data.GetStatusCategorThumbnailMainName((dg.status.Index)row.Index));
        var signs = tables.Rows<dg.skill.icon.sub.DataInfo>().Select(row => "Ui_SkillIconSub_" + row.LabelSymbol.Text);
        Assert.All(skills.Concat(signs).Concat(conditions.Select(name => "Ui_StatusMutation_Icon_" + name)), name =>
            Assert.True(IsPicture("icon", name), name));
    }

    [Fact]
    public void Areas_and_terrains_have_pictures()
    {
        Assert.All(tables.Rows<world.area.DataInfo>().Where(area => area.IsEnable).Select(area => "Ui_WorldMap_" + Data.ConvertKorvoString(area.AreaImage)),
            name => Assert.True(IsPicture(name, name), name));
        // The terrain with index 0 is left out. Each other one needs two pictures from different
        // bundles: a large one in "uiground" and an icon in "ui".
        Assert.All(tables.Rows<dg.terrain.DataInfo>().Where(terrain => terrain.Index != 0).Select(terrain => terrain.Thumbnail.Text), name =>
            Assert.True(IsPicture("uiground", "Ui_WorldMap_DungeonCategory_Image_" + name) && IsPicture("ui", "Ui_Icon_ItemAreaIcon_" + name), name));
    }

    /// <summary>
    /// These words are already whole paths of bundle and name, so they go to Bundles.Find as they
    /// are.
    /// </summary>
    [Fact]
    public void All_that_is_announced_has_a_picture() => Assert.All(tables.Words.Values.Where(word => word.StartsWith("banner/")),
        name => Assert.True(Bundles.Find<Sprite>(name) != null, name));

    [Fact]
    public void Items_and_titles_have_pictures()
    {
        // Items and titles are brought into one shape: first the id of the message that holds the
        // name, then the symbol of the look. The query below can then treat them alike.
        var looks = tables.Rows<dg.item.DataInfo>().Select(item => (item.MessageId, item.GfxIconSymbol))
            .Concat(tables.Rows<xd.XTitle.DataInfo>().Select(title => (title.messageId, title.gfxIconSymbol)));
        // Each look is checked for both kinds, so one that lacks both pictures gives two entries.
        // The text is looked up only for those that fail, to make the report readable.
        string[] missing = [.. from look in looks
                               from kind in new[] { ITEM_2D_LIST_ICON, ITEM_2D_ONE_PICTURE }
                               let file = File(look.Item2, kind)
                               where !IsPicture(BundleOf(kind, file), file)
                               select $"{tables.Texts.First(text => text.Key.Id == look.Item1).Value}: {kind}"];
        Assert.Empty(missing);
    }

    /// <summary>A character must visibly hold the weapon with which it strikes.</summary>
    [Fact]
    public void Weapons_lie_in_the_hand()
    {
        var missing = new List<string>();
        // Kinds from 1 up to, but not including, ARMOR count as weapons here.
        foreach (var item in tables.Rows<dg.item.DataInfo>().Where(item => item.Kind is > 0 and < (byte)dg.item.kind.Index.ARMOR))
        {
            // A symbol of 0 means that nothing is held in that place, so a weapon may have one
            // object or two.
            uint[] held = [.. new[] { item.GfxEquipSymbol, item.GfxShieldSymbol }.Where(look => look != 0)];
            // The test for an empty array is needed because All is true for no elements, and a
            // weapon without any look would pass.
            if (held.Length == 0 || !held.All(IsThere)) missing.Add(tables.Of<dg.item.DataInfo>().CodeOf(item.Index)!);
        }
        Assert.Empty(missing);
        var sword = GraphicsSystem.Instance.GetEquipGraphicsDataFromNativeDatabase(Crc32.Of("swd01"));
        Assert.Equal(("swd", "PT_R_Hand", 0.5f), (sword.stEquipMotionName, sword.stAttachBoneName, sword.vEffectOffset.Y));
        // An unknown symbol gives a record with an empty name, not an exception.
        Assert.Equal("", GraphicsSystem.Instance.GetEquipGraphicsDataFromNativeDatabase(77).stEquipMotionName);

        // The figure "akari" stands for everybody who can hold a weapon: the bone named by the
        // look must exist on it, and the object itself must lie in the "equip" bundle. The pattern
        // "is var look" matches whatever comes back and only gives the result a name.
        static bool IsThere(uint thing) => GraphicsSystem.Instance.GetEquipGraphicsDataFromNativeDatabase(thing) is var look
            && Bundles.Find<SceneObject>("akari/akari")!.Find(look.stAttachBoneName) != null && Bundles.Find<SceneObject>($"equip/{look.stDataName}") != null;
    }

    [Fact]
    public void Every_place_has_its_light()
    {
        foreach (string terrain in Bundles.Available.Where(name => name.StartsWith("terrain_")))
        {
            // The symbol of a place is the CRC-32 of its bundle name, so the lookup must lead back
            // to the name it started from.
            var look = GraphicsSystem.Instance.GetMapDataFromNativeDatabase(Crc32.Of(terrain));
            Assert.Equal((terrain, 52, 1), (look.stFileName, look.LightDirection.X, look.OuterColor.A));
            Assert.True(look.LightColor.R > 0.3f);
        }
        Assert.Equal("", GraphicsSystem.Instance.GetMapDataFromNativeDatabase(77).stFileName);
    }

    [Fact]
    public void The_harder_dungeons_are_dark()
    {
        // D13010 and D13011 are not held to this rule.
        foreach (var dungeon in GameTables.Shared.Dungeons.Where(dungeon => dungeon.Code is not ("D13010" or "D13011")))
        {
            var place = Looks.Of(dungeon, floor: 1);
            var look = GraphicsSystem.Instance.GetMapDataFromNativeDatabase(place.Symbol);
            // The comparison works both ways: a dungeon with a difficulty above 0 must have a
            // green part below 0.4, and one without must not. A dark easy dungeon therefore fails
            // too.
            Assert.Equal((place.Bundle, dungeon.Data()!.DifficultyNumber > 0), (look.stFileName, look.LightColor.G < 0.4f));
            Assert.NotNull(Bundles.Find<Material>($"shader/{look.stAddFilter}"));
        }
    }

    [Fact]
    public void Everything_with_a_look_is_listed()
    {
        var looks = GraphicsSystem.Instance;
        Assert.Contains(Crc32.Of("swd01"), looks.GetEquipList());
        Assert.Contains(Crc32.Of("poison"), looks.GetManpuList());
        // Creatures are asked for by the CRC-32 of their code, and the answer must be the
        // GfxSymbol of the same row.
        Assert.All(tables.Rows<dg.creature.DataInfo>(), row =>
            Assert.Equal(row.GfxSymbol, looks.ConvertCreatureSymbolToGraphicsSymbol(Crc32.Of(tables.Of<dg.creature.DataInfo>().CodeOf(row.Index)!))));

        looks.InitializeForGameMain();
        Assert.Equal(looks.GetCharacterShaderStatusList(), GraphicsSystem.DicCharacterShaderStatus.Keys);
        Assert.All(GraphicsSystem.DicCharacterShaderStatus, surface => Assert.Equal(surface.Key, Crc32.Of(surface.Value.stBaseShader)));
        // Goes through each pairing of surface and status, since a surface may name another shader
        // for each status. "Figure" is accepted without a look into the "shader" bundle.
        Assert.All(GraphicsSystem.DicCharacterShaderStatus.Values.SelectMany(surface => Enum.GetValues<GraphicsSystem.CharacterShaderStatus>().Select(surface.For)),
            shader => Assert.True(shader == "Figure" || Bundles.Find<Shader>("shader/" + shader) != null, shader));
    }

    /// <summary>
    /// Green alone gives 0.854 and blue alone 0.301. Together that is already 1.155, yet white
    /// gives 1, so the grey is not a plain sum of what the colours give one by one.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0, 0)]
    [InlineData(1, 1, 1, 1)]
    [InlineData(0, 1, 0, 0.854f)]
    [InlineData(0, 0, 1, 0.301f)]
    public void Green_looks_brighter_than_blue(float r, float g, float b, float grey) =>
        Assert.Equal(grey, GraphicsSystem.CalcGrayScaleValue(r, g, b), 0.001f);

    /// <summary>Reads records that are sent as bytes, in the same way as the client does.</summary>
    [Fact]
    public void Figures_and_movements_are_told_in_full()
    {
        var stream = Ask(buffer => Bind.CharacterGraphicsDatabase_GetParameter(buffer, buffer.Length, Crc32.Of("kingslime")));
        // The reads below must keep the order and number of the fields, because each one moves the
        // stream on. One read too few or too many would shift everything that follows.
        Assert.Equal(["kingslime", "kingslime_skin", "", ""], Enumerable.Range(0, 4).Select(_ => stream.ReadString(Encoding.ASCII)));
        Assert.Equal(0, stream.ReadS32());
        // All 19 numbers are read, though only the first seven are compared, because the flag
        // comes after them.
        float[] values = [.. Enumerable.Range(0, 19).Select(_ => MathF.Round(stream.ReadFixedF32(), 2))];
        Assert.Equal([1, 1, 0.85f, 1, 0, 1.5f, 1.5f], values[..7]);
        Assert.True(stream.ReadBool());

        var effects = GraphicsSystem.Instance.GetEffectList();
        // Both sides are sorted, so order does not matter, but an effect that is missing, listed
        // twice or unknown to the bundle breaks the equality.
        Assert.Equal(Bundles.Load("effect").Contents.Select(effect => effect.Name).Order(),
            effects.Select(effect => GraphicsSystem.Instance.GetEffectDataFromNativeDatabase(effect).stFileName).Order());
        var fuse = GraphicsSystem.Instance.GetEffectDataFromNativeDatabase(Crc32.Of("Fuse"));
        Assert.Equal(("Fuse", true, true, false, PlacementType.HEAD), (fuse.stFileName, fuse.bLoop, fuse.bBodyAttach, fuse.bBodyAttachContinueRotate, fuse.ePlacementType));
        Assert.Equal((0.2f, 1.6f), (MathF.Round(fuse.fRetireTime, 2), MathF.Round(fuse.fBlock3Mag, 2)));
        Assert.Equal([new("SE_EF_CAST", 0)], GraphicsSystem.Instance.GetEffectDataFromNativeDatabase(Crc32.Of("Cast")).aSe);
        Assert.Equal("Boss", GraphicsSystem.Instance.GetCameraAnimationParameterFromNativeDatabase(Crc32.Of("Boss")).stFileName);

        var figures = GraphicsSystem.Instance.GetCharacterList();
        Assert.All(tables.Rows<dg.creature.DataInfo>(), row => Assert.Contains(row.GfxSymbol, figures));

        stream = Ask(buffer => Bind.CommonMotionList_Load(buffer, buffer.Length));
        // The record starts with a count, which is followed by that many names.
        string[] bodies = [.. Enumerable.Range(0, stream.ReadS32()).Select(_ => stream.ReadString(Encoding.ASCII))];
        Assert.Equal(Bundles.Available.Where(name => name.StartsWith("body")).Order(), bodies.Order());

        stream = Ask(buffer => Bind.CharacterMotionGraphicsDatabase_GetAllParameter(buffer, buffer.Length));
        for (int left = stream.ReadS32(); left > 0; left--)
        {
            uint key = stream.ReadU32();
            string name = stream.ReadString(Encoding.ASCII);
            int eyes = stream.ReadS32();
            // Read only to reach the next record; its value is not checked.
            stream.ReadBool();
            // The key must be the CRC-32 of the name, and the number for the eyes must lie between
            // 1 and 4.
            Assert.Equal((Crc32.Of(name), true), (key, eyes is > 0 and < 5));
            Assert.NotNull(Bundles.Find<ClipFile>("body/bd_" + name));
        }

        // Lets a native call fill a buffer of 0x20000 bytes and returns the stream over it. The
        // call writes into the array directly and does not move the stream, so reading starts at
        // the first byte.
        static DataExchangeByteMemoryStream Ask(Action<byte[]> ask)
        {
            var stream = new DataExchangeByteMemoryStream();
            stream.Open(new byte[0x20000]);
            ask(stream.Buffer);
            return stream;
        }
    }
}
