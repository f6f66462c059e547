using System.Security.Cryptography;
using System.Text;

namespace Quorlane.BackendService.Players;

/// <summary>Requests that move an account to another device with a passphrase. The database only contains a digest of the passphrase.</summary>
sealed class Passphrases : Area
{
    /// <summary>The letters of a passphrase. Letters that look alike, such as O and 0, are left out.</summary>
    const string Letters = "ABCDEFGHJKLMNPQRSTUVWXYZ23456789";
    const int Length = 12, LettersInGroup = 4, SaltSize = 16, DigestSize = 32, Rounds = 100_000;
    const int MaxTries = 5;

    /// <summary>How long a passphrase is valid, in seconds.</summary>
    const int Lifetime = 7 * 24 * 60 * 60;

    /// <summary>Creates a new passphrase. An older one becomes invalid.</summary>
    public object GetPassphrase()
    {
        string phrase = RandomNumberGenerator.GetString(Letters, Length);
        byte[] salt = RandomNumberGenerator.GetBytes(SaltSize);
        byte[] digest = DigestOf(phrase, salt);
        Data.Run("""
            INSERT INTO passphrases VALUES (?1, ?2, ?3, ?4, 0)
            ON CONFLICT DO UPDATE SET salt = excluded.salt, digest = excluded.digest, expires = excluded.expires, tries = 0
            """, Player, Convert.ToHexString(salt), Convert.ToHexString(digest), Time + Lifetime);
        return new { passphrase = string.Join('-', phrase.Chunk(LettersInGroup).Select(letters => new string(letters))) };
    }

    /// <summary>Moves the account to this device, if the passphrase is right. Each passphrase works only once.</summary>
    /// <param name="passphrase">As the player types it. Capitals, spaces and hyphens do not matter.</param>
    public object CreatePlayerFromPassphraseWithPlayerId(int originalPlayerId, string passphrase)
    {
        var kept = Data.Read("SELECT salt, digest, expires, tries FROM passphrases WHERE player = ?1",
            row => (Salt: row.GetString(0), Digest: row.GetString(1), Expires: row.GetInt64(2), Tries: row.GetInt32(3)), originalPlayerId).FirstOrDefault();
        if (kept.Tries >= MaxTries) throw new RefusedException("TRANSFER_LIMIT_EXCEEDED");
        Data.Run("UPDATE passphrases SET tries = tries + 1 WHERE player = ?1", originalPlayerId);
        string typedLetters = string.Concat(passphrase.ToUpperInvariant().Where(char.IsAsciiLetterOrDigit));
        // Calculate a digest even without a passphrase, because a faster reply would reveal that there is none.
        byte[] typedDigest = DigestOf(typedLetters, Convert.FromHexString(kept.Salt ?? new('0', SaltSize * 2)));
        bool isRight = CryptographicOperations.FixedTimeEquals(typedDigest, Convert.FromHexString(kept.Digest ?? ""));
        // Return the refusal instead of throwing it. An exception would undo the change above, and this try would not be counted.
        if (!isRight) return new RefusedException("INVALID_PASSPHRASE");
        if (kept.Expires <= Time) throw new RefusedException("EXPIRED_PASSPHRASE");
        Data.Run("DELETE FROM passphrases WHERE player = ?1", originalPlayerId);
        return LinkToThisDevice(originalPlayerId);
    }

    static byte[] DigestOf(string phrase, byte[] salt) => Rfc2898DeriveBytes.Pbkdf2(Encoding.UTF8.GetBytes(phrase), salt, Rounds, HashAlgorithmName.SHA256, DigestSize);
}
