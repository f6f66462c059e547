namespace Quorlane.Records;

// The total scores. Their bits are scrambled, so that cheating programs cannot find them in memory.
public partial class KorvoDungeonResultViewParameter
{
    const long ScoreMask = 0x3A7C15F0629E4BD8, ScoreBaseMask = 0x51E2B39604CD7A8F;

    /// <summary>To scramble a total score, each of its bits is moved to the position in this list.</summary>
    static readonly int[] newPositions = [.. Enumerable.Range(0, 62).Select(bit => bit * 37 % 64)];

    public long GetScore64bit() => Unscramble(score64bit ^ ScoreMask);
    public long GetScoreBase64bit() => Unscramble(scoreBase64bit ^ ScoreBaseMask);

    public void SetScores(long total, long ofBase)
    {
        score64bit = Scramble(total) ^ ScoreMask;
        scoreBase64bit = Scramble(ofBase) ^ ScoreBaseMask;
    }

    static long Unscramble(long scrambled)
    {
        long score = 0;
        for (int bit = 0; bit < newPositions.Length; bit++) score |= (scrambled >> newPositions[bit] & 1) << bit;
        return score;
    }

    static long Scramble(long score)
    {
        long scrambled = 0;
        for (int bit = 0; bit < newPositions.Length; bit++) scrambled |= (score >> bit & 1) << newPositions[bit];
        return scrambled;
    }
}
