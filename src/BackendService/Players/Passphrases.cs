using System.Security.Cryptography;
using System.Text;

namespace Quorlane.BackendService.Players;

/// <summary>Words by which an account goes to another profile. Only a digest of them is kept, so that nobody can read them here.</summary>
sealed class Passphrases : Area
{
    /// <summary>No two of these look alike.</summary>
    const string Letters = "ABCDEFGHJKLMNPQRSTUVWXYZ23456789";
    const int Length = 12, Group = 4, SaltSize = 16, DigestSize = 32, Rounds = 100_000;
    const int MaxTries = 5;

    /// <summary>Seconds.</summary>
    const int Lifetime = 7 * 24 * 60 * 60;

    /// <summary>The one before no longer counts.</summary>
    public object GetPassphrase()
    {
        string phrase = RandomNumberGenerator.GetString(Letters, Length);
        byte[] salt = RandomNumberGenerator.GetBytes(SaltSize);
        Data.Run(
            "INSERT INTO passphrases VALUES (?1, ?2, ?3, ?4, 0) ON CONFLICT DO UPDATE SET salt = excluded.salt, digest = excluded.digest, expires = excluded.expires, tries = 0",
            Player, Convert.ToHexString(salt), Convert.ToHexString(DigestOf(phrase, salt)), Time + Lifetime);
        return new { passphrase = string.Join('-', phrase.Chunk(Group).Select(letters => new string(letters))) };
    }

    /// <summary>It can be used once. Whoever has guessed too often needs a new one.</summary>
    /// <param name="passphrase">Small letters and what stands between them do not matter.</param>
    public object CreatePlayerFromPassphraseWithPlayerId(int originalPlayerId, string passphrase)
    {
        var kept = Data.Read("SELECT salt, digest, expires, tries FROM passphrases WHERE player = ?1",
            row => (Salt: row.GetString(0), Digest: row.GetString(1), Expires: row.GetInt64(2), Tries: row.GetInt32(3)), originalPlayerId).FirstOrDefault();
        if (kept.Tries >= MaxTries) throw new RefusedException("TRANSFER_LIMIT_EXCEEDED");
        Data.Run("UPDATE passphrases SET tries = tries + 1 WHERE player = ?1", originalPlayerId);
        // Who has no phrase takes as long to find out as who has another one.
        byte[] digest = DigestOf(string.Concat(passphrase.ToUpperInvariant().Where(char.IsAsciiLetterOrDigit)), Convert.FromHexString(kept.Salt ?? new('0', SaltSize * 2)));
        if (!CryptographicOperations.FixedTimeEquals(digest, Convert.FromHexString(kept.Digest ?? ""))) return new RefusedException("INVALID_PASSPHRASE");
        if (kept.Expires <= Time) throw new RefusedException("EXPIRED_PASSPHRASE");
        Data.Run("DELETE FROM passphrases WHERE player = ?1", originalPlayerId);
        return TakeOver(originalPlayerId);
    }

    static byte[] DigestOf(string phrase, byte[] salt) => Rfc2898DeriveBytes.Pbkdf2(Encoding.UTF8.GetBytes(phrase), salt, Rounds, HashAlgorithmName.SHA256, DigestSize);
}
