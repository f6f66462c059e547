/*
 * Groups the sounds of one voice set by occasion, such as attacking, taking damage or levelling
 * up. A row is found by a large, scattered key from Index, not by its position, and its slots in
 * turn hold keys of the sound table. Occasions with several slots are fixed-length arrays, created
 * together with the row, and BankName is the one field that holds no sound key.
 */
namespace Quorlane.Records.dg.voice.set;

/// <summary>
/// The entries are sorted by value, not by name, so VO_043 comes before VO_001. The number in a
/// name can't be computed from its value or the other way round. Give a new entry an explicit
/// value, because without one it would get the previous value plus one.
/// </summary>
public enum Index
{
    NONE, VO_043 = 38399316, VO_050 = 39554479, VO_143 = 59475811, VO_150 = 60417944, VO_147 = 82199418, VO_154 = 83108737, VO_047 = 86255949,
    VO_054 = 87443894, VO_009 = 116441422, VO_109 = 120761209, VO_001 = 137054588, VO_012 = 137963911, VO_101 = 166273867, VO_112 = 167461808,
    VO_058 = 209716637, VO_158 = 222457770, VO_105 = 243590994, VO_116 = 244746153, VO_005 = 256281957, VO_016 = 257224094, VO_102 = 283144945,
    VO_111 = 284299786, VO_002 = 287447238, VO_011 = 288389181, VO_148 = 341401323, VO_048 = 362493148, VO_006 = 374332639, VO_015 = 375241764,
    VO_106 = 395163368, VO_115 = 396350995, VO_140 = 444782297, VO_153 = 445691426, VO_040 = 457227502, VO_053 = 458415125, VO_044 = 472742135,
    VO_057 = 473896972, VO_144 = 502207168, VO_157 = 503149115, VO_119 = 506042936, VO_019 = 535556111, VO_098 = 540363409, VO_131 = 583299208,
    VO_122 = 584454259, VO_031 = 587602623, VO_022 = 588544580, VO_035 = 611049126, VO_026 = 611958365, VO_135 = 631878801, VO_126 = 633066602,
    VO_068 = 665671262, VO_160 = 682931291, VO_073 = 694468247, VO_060 = 695656044, VO_094 = 696452794, VO_087 = 697394753, VO_139 = 740292794,
    VO_039 = 769495693, VO_077 = 772373134, VO_064 = 773528181, VO_090 = 787399331, VO_083 = 788308568, VO_070 = 812511021, VO_063 = 813666262,
    VO_097 = 814372608, VO_084 = 815282171, VO_029 = 885433292, VO_129 = 889506299, VO_074 = 922757940, VO_067 = 923945935, VO_093 = 937923353,
    VO_080 = 938865634, VO_088 = 959347664, VO_032 = 974080773, VO_021 = 974990334, VO_132 = 1003299122, VO_121 = 1004487113, VO_136 = 1017177387,
    VO_125 = 1018332624, VO_036 = 1029869340, VO_025 = 1030811623, VO_078 = 1052141343, VO_075 = 1074207650, VO_066 = 1075149657,
    VO_092 = 1088463759, VO_081 = 1089651572, VO_128 = 1107556717, VO_028 = 1136759642, VO_071 = 1198186427, VO_062 = 1199095616,
    VO_096 = 1200449430, VO_085 = 1201604461, VO_079 = 1236359049, VO_037 = 1248182154, VO_024 = 1249369969, VO_137 = 1269290429,
    VO_124 = 1270199622, VO_133 = 1288311204, VO_120 = 1289253215, VO_033 = 1292401555, VO_020 = 1293556584, VO_089 = 1311329094,
    VO_069 = 1353344712, VO_134 = 1387168775, VO_127 = 1388111100, VO_034 = 1399647792, VO_027 = 1400803019, VO_030 = 1409362473,
    VO_023 = 1410550482, VO_130 = 1438859294, VO_123 = 1439768805, VO_099 = 1462925831, VO_076 = 1494108696, VO_065 = 1495018211,
    VO_091 = 1508504117, VO_082 = 1509659342, VO_038 = 1524277787, VO_138 = 1528350764, VO_072 = 1583582721, VO_061 = 1584525050,
    VO_095 = 1585722924, VO_086 = 1586910935, VO_161 = 1605600461, VO_107 = 1619691134, VO_114 = 1620633221, VO_007 = 1632169033,
    VO_014 = 1633324210, VO_049 = 1654391882, VO_149 = 1667133053, VO_003 = 1713711184, VO_010 = 1714899115, VO_103 = 1743209063,
    VO_110 = 1744118428, VO_018 = 1760346265, VO_118 = 1764666030, VO_145 = 1793598038, VO_156 = 1794785965, VO_045 = 1797933153,
    VO_056 = 1798842522, VO_041 = 1816628344, VO_052 = 1817570435, VO_141 = 1837491791, VO_152 = 1838646964, VO_108 = 1882561519,
    VO_008 = 1912074712, VO_046 = 1914903003, VO_055 = 1915844896, VO_146 = 1944155116, VO_155 = 1945309975, VO_142 = 1955379189,
    VO_151 = 1956566798, VO_042 = 1968102850, VO_051 = 1969012025, VO_004 = 2017574387, VO_017 = 2018761992, VO_104 = 2038683588,
    /// <summary>
    /// MAX is 162, which equals the 161 VO entries plus NONE. It is a count and no upper bound for
    /// the keys: the smallest VO key is already 38399316, so a loop from 0 to MAX would meet no
    /// entry but NONE. The largest key, 2134776081, still fits the enum's int, whose limit is
    /// 2147483647.
    /// </summary>
    VO_117 = 2039592767, VO_159 = 2051366716, VO_059 = 2072458507, VO_100 = 2129531869, VO_113 = 2130473766, VO_013 = 2134776081, MAX = 162,
}

/// <summary>The sounds that a character makes on different occasions. Each value is the key of a sound.</summary>
[Row(0xE6EA1B34)]
public sealed partial class DataInfo
{
    /// <summary>
    /// In this and the following arrays, Refers describes the elements, not the array. A new row
    /// has 0 in each slot, which is NONE in the sound table. The field is readonly, so the array
    /// can't be replaced or resized, but its elements can still be written.
    /// </summary>
    [Refers(typeof(dg.sound.Index))] public readonly uint[] AttackVoice = new uint[5];
    [Refers(typeof(dg.sound.Index))] public readonly uint[] CriticalAttackVoice = new uint[3];
    [Refers(typeof(dg.sound.Index))] public readonly uint[] DamageVoice = new uint[5];
    [Refers(typeof(dg.sound.Index))] public readonly uint[] CriticalDamageVoice = new uint[3];
    [Refers(typeof(dg.sound.Index))] public readonly uint[] DeadVoice = new uint[2];
    [Refers(typeof(dg.sound.Index))] public readonly uint[] LeaderVoice = new uint[2];
    [Refers(typeof(dg.sound.Index))] public readonly uint[] PinchVoice = new uint[2];
    [Refers(typeof(dg.sound.Index))] public readonly uint[] LevelUpVoice = new uint[3];
    [Refers(typeof(dg.sound.Index))] public readonly uint[] LevelMaxVoice = new uint[2];
    [Refers(typeof(dg.sound.Index))] public readonly uint[] BellyVoice = new uint[4];
    [Refers(typeof(dg.sound.Index))] public readonly uint[] GaugeVoice = new uint[2];
    /// <summary>
    /// This is the longest list: 10 of the row's 50 sound slots.
    /// </summary>
    [Refers(typeof(dg.sound.Index))] public readonly uint[] SkillVoice = new uint[10];
    [Refers(typeof(dg.sound.Index))] public readonly uint[] EnterDungeonVoice = new uint[2];
    [Refers(typeof(dg.sound.Index))] public readonly uint[] AddPartyVoice = new uint[2];
    /// <summary>
    /// The only occasion with a single sound, so it is a plain value and must not be indexed like
    /// its neighbours.
    /// </summary>
    [Refers(typeof(dg.sound.Index))] public uint GachaVoice;
    [Refers(typeof(dg.sound.Index))] public readonly uint[] BossVoice = new uint[2];
    /// <summary>
    /// Sixteen signed bytes, not a sound key, hence no Refers here.
    /// </summary>
    public readonly sbyte[] BankName = new sbyte[16];
}
