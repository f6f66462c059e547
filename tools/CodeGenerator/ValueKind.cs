using Microsoft.CodeAnalysis;

namespace Quorlane.CodeGenerator;

/// <summary>How values of one type are stored in 32-bit words. In the patterns, {0} is the word or the value, and {1} is the next word.</summary>
/// <param name="packer">The beginning of the names of the codec's methods for packed arrays of this type; null if the elements do not share words.</param>
sealed class ValueKind(int bits, string fromWord, string toWord, string? packer = null)
{
    public int Bits => bits;
    public string FromWord => fromWord;
    public string ToWord => toWord;
    public string? Packer => packer;

    public static readonly ValueKind Word = new(32, "{0}", "{0}");

    public static ValueKind? Of(ITypeSymbol type) => type.SpecialType switch
    {
        SpecialType.System_Byte => new(8, "(byte){0}", "(uint){0}", "Byte"),
        SpecialType.System_SByte => new(8, "(sbyte){0}", "(uint)(byte){0}", "SByte"),
        SpecialType.System_Int16 => new(16, "(short){0}", "(uint)(ushort){0}", "Short"),
        SpecialType.System_UInt16 => new(16, "(ushort){0}", "(uint){0}", "UShort"),
        SpecialType.System_Char => new(16, "(char){0}", "(uint){0}", "Char"),
        SpecialType.System_Int32 => new(32, "(int){0}", "(uint){0}"),
        SpecialType.System_UInt32 => Word,
        SpecialType.System_Single => new(32, "{0} / KorvoV8.FLOAT_BASE", "(uint)({0} * KorvoV8.FLOAT_BASE)"),
        SpecialType.System_Int64 => new(64, "(long)({0} | (ulong){1} << 32)", "((uint){0}, (uint)({0} >> 32))"),
        SpecialType.System_UInt64 => new(64, "{0} | (ulong){1} << 32", "((uint){0}, (uint)({0} >> 32))"),
        _ => null,
    };
}
