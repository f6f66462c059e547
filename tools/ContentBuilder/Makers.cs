/*
 * Creates the content makers once, when the list is first needed, and shares these instances with
 * all callers.
 */
using Quorlane.ContentBuilder.Core;
using Quorlane.ContentBuilder.Figures.Characters;
using Quorlane.ContentBuilder.Figures.Equipment;
using Quorlane.ContentBuilder.Figures.Gimmicks;
using Quorlane.ContentBuilder.Figures.Monsters;
using Quorlane.ContentBuilder.Figures.Motions;
using Quorlane.ContentBuilder.Figures.Posters;
using Quorlane.ContentBuilder.Figures.Terrain;
using Quorlane.ContentBuilder.Figures.Things;
using Quorlane.ContentBuilder.Layouts;
using Quorlane.ContentBuilder.Music;
using Quorlane.ContentBuilder.Pictures;

namespace Quorlane.ContentBuilder;

static class Makers
{
    /// <summary>
    /// A new maker has to be added here to be part of the list. The array keeps this order, and
    /// callers get it through a read-only interface, so they should not keep per-call state in the
    /// makers.
    /// </summary>
    public static IReadOnlyList<IContentMaker> All { get; } =
    [
        new TextFileMaker(), new AtlasMaker(), new ItemPictureMaker(), new LampMaker(), new MotionMaker(), new CharacterMaker(),
        new EquipmentMaker(), new MonsterMaker(), new GimmickMaker(), new TerrainMaker(),
        new ViewMaker(), new PosterMaker(), new ThingMaker(), new MusicMaker(),
    ];
}
