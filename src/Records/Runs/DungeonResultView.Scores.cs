namespace Quorlane.Records;

// This part reads and writes the total scores. Their bits are scrambled, so that cheating programs cannot find them in memory.
public partial class KorvoDungeonResultViewParameter
{
    const long ScoreMask = 0x3A7C15F0629E4BD8, ScoreBaseMask = 0x51E2B39604CD7A8F;

    /// <summary>The new position of each bit of a total score.</summary>
    static readonly int[] jj = [.. Enumerable.Range(0, 62).Select(bit => bit * 37 % 64)];

    public long GetScore64bit() => bitRotateDec(score64bit ^ ScoreMask);
    public long GetScoreBase64bit() => bitRotateDec(scoreBase64bit ^ ScoreBaseMask);

    public void SetScores(long total, long ofBase)
    {
        score64bit = bitRotateEnc(total) ^ ScoreMask;
        scoreBase64bit = bitRotateEnc(ofBase) ^ ScoreBaseMask;
    }

    static long bitRotateDec(long v)
    {
        long plain = 0;
        for (int bit = 0; bit < jj.Length; bit++) plain |= (v >> jj[bit] & 1) << bit;
        return plain;
    }

    static long bitRotateEnc(long v)
    {
        long scrambled = 0;
        for (int bit = 0; bit < jj.Length; bit++) scrambled |= (v >> bit & 1) << jj[bit];
        return scrambled;
    }
}
