namespace Quorlane.Client.Ui.Widgets;

/// <summary>Converts Latin letters, digits and signs into their full-width forms, as Japanese texts use them, and back.</summary>
public static class StringWidthConverter
{
    const int ConvertionConstant = 0xFEE0;
    const char WideBlank = '\u3000';

    public static string ConvertToFullWidth(string halfWidthStr) => string.Concat(halfWidthStr.Select(letter => letter switch
    {
        ' ' => WideBlank,
        >= '!' and <= '~' => (char)(letter + ConvertionConstant),
        _ => letter,
    }));

    public static string ConvertToHalfWidth(string fullWidthStr) => string.Concat(fullWidthStr.Select(letter => letter switch
    {
        WideBlank => ' ',
        >= '！' and <= '～' => (char)(letter - ConvertionConstant),
        _ => letter,
    }));
}
