/*
 * Holds the SQL that builds the SQLite database step by step, and the names of the tables whose
 * damage is ignored. The position of a step in the list is its place in the history of the
 * database, so a new step belongs at the end. Later steps build on earlier ones: the first creates
 * devices, the third adds hears_notices to it, and the eleventh adds guild to the shared_resources
 * of the fourth. To know the present columns of a table, read its CREATE TABLE together with the
 * ALTER TABLE lines further down. The classes that send SQL to these tables rely on their column
 * order and keys.
 */
namespace Quorlane.BackendService;

/// <summary>
/// The statements have no IF NOT EXISTS, so a step that creates a table fails if it runs again on
/// the same file. A NOT NULL column added by ALTER TABLE needs a default, because SQLite must fill
/// it in for existing rows. Purchases inserts into purchases and draws_seen without naming columns,
/// so a column added there breaks those inserts until they change too. Its upserts also need the
/// primary keys: buying 2 and then 3 of a product leaves one row with quantity 5, and a new draw
/// replaces the one stored for the same player and lottery.
/// </summary>
static class Schema
{
    /// <summary>The tables without checksums. Damage to these tables is ignored, because it is not worth going back to an older copy.</summary>
    public static IReadOnlyList<string> TablesWithoutChecksums { get; } = ["journal", "starts"];

    /// <summary>
    /// The SQL with which each version has extended the database. Never change a step that players already have. Each new step must change a table, because
    /// older games recognise a newer file by this.
    /// </summary>
    public static IReadOnlyList<string> Steps { get; } =
    [
        """
        CREATE TABLE players (id INTEGER PRIMARY KEY, created INTEGER NOT NULL, updated INTEGER NOT NULL, friend_limit INTEGER NOT NULL DEFAULT 1,
            birth_year INTEGER, birth_month INTEGER, is_simulated INTEGER NOT NULL DEFAULT 0);
        CREATE TABLE devices (name TEXT PRIMARY KEY, player INTEGER NOT NULL REFERENCES players, has_moved INTEGER NOT NULL DEFAULT 0);
        CREATE TABLE sections (player INTEGER NOT NULL REFERENCES players, name TEXT NOT NULL, json TEXT NOT NULL, PRIMARY KEY (player, name)) WITHOUT ROWID;
        CREATE TABLE balances (player INTEGER NOT NULL REFERENCES players, currency INTEGER NOT NULL, free INTEGER NOT NULL DEFAULT 0,
            paid INTEGER NOT NULL DEFAULT 0, PRIMARY KEY (player, currency)) WITHOUT ROWID;
        """,
        """
        CREATE TABLE friends (player INTEGER NOT NULL REFERENCES players, friend INTEGER NOT NULL REFERENCES players, since INTEGER NOT NULL,
            favorite INTEGER NOT NULL DEFAULT 0, PRIMARY KEY (player, friend)) WITHOUT ROWID;
        CREATE TABLE friend_requests (sender INTEGER NOT NULL REFERENCES players, receiver INTEGER NOT NULL REFERENCES players, sent INTEGER NOT NULL,
            PRIMARY KEY (sender, receiver)) WITHOUT ROWID;
        CREATE TABLE messages (id INTEGER PRIMARY KEY AUTOINCREMENT, receiver INTEGER NOT NULL REFERENCES players, sender INTEGER NOT NULL REFERENCES players,
            message TEXT NOT NULL, label INTEGER, created INTEGER NOT NULL, expires INTEGER, server_delete INTEGER NOT NULL);
        CREATE INDEX messages_by_receiver ON messages (receiver);
        """,
        "ALTER TABLE devices ADD COLUMN hears_notices INTEGER NOT NULL DEFAULT 0",
        """
        CREATE TABLE shared_resources (id INTEGER PRIMARY KEY AUTOINCREMENT, player INTEGER NOT NULL REFERENCES players, type INTEGER NOT NULL, unique_key TEXT,
            value TEXT NOT NULL, created INTEGER NOT NULL, updated INTEGER NOT NULL, expires INTEGER NOT NULL);
        CREATE TABLE shared_messages (id INTEGER PRIMARY KEY AUTOINCREMENT, resource INTEGER NOT NULL REFERENCES shared_resources,
            player INTEGER NOT NULL REFERENCES players, value TEXT NOT NULL, created INTEGER NOT NULL);
        CREATE INDEX shared_messages_by_resource ON shared_messages (resource);
        """,
        """
        CREATE TABLE inventories (id INTEGER PRIMARY KEY AUTOINCREMENT, player INTEGER NOT NULL REFERENCES players, type INTEGER NOT NULL, message TEXT NOT NULL,
            item_name TEXT NOT NULL, item_value INTEGER NOT NULL, item_count INTEGER NOT NULL, item_set TEXT NOT NULL, created INTEGER NOT NULL,
            closes INTEGER, received INTEGER);
        CREATE INDEX inventories_by_player ON inventories (player, received);
        CREATE TABLE login_bonuses (player INTEGER NOT NULL REFERENCES players, bonus INTEGER NOT NULL, since INTEGER NOT NULL, count INTEGER NOT NULL,
            day INTEGER NOT NULL, PRIMARY KEY (player, bonus)) WITHOUT ROWID;
        CREATE TABLE school_gifts (player INTEGER NOT NULL REFERENCES players, gift TEXT NOT NULL, PRIMARY KEY (player, gift)) WITHOUT ROWID;
        """,
        "CREATE TABLE journal (id INTEGER PRIMARY KEY, player INTEGER NOT NULL REFERENCES players, time INTEGER NOT NULL, event TEXT NOT NULL, json TEXT NOT NULL)",
        """
        CREATE TABLE purchases (player INTEGER NOT NULL REFERENCES players, product INTEGER NOT NULL, quantity INTEGER NOT NULL,
            PRIMARY KEY (player, product)) WITHOUT ROWID;
        """,
        """
        CREATE TABLE achievements (player INTEGER NOT NULL REFERENCES players, key TEXT NOT NULL, PRIMARY KEY (player, key)) WITHOUT ROWID;
        CREATE TABLE guilds (id INTEGER PRIMARY KEY AUTOINCREMENT, name TEXT NOT NULL, description TEXT NOT NULL, master INTEGER NOT NULL REFERENCES players,
            policy INTEGER NOT NULL, point INTEGER NOT NULL DEFAULT 0, is_recruiting INTEGER NOT NULL DEFAULT 1, created INTEGER NOT NULL, updated INTEGER NOT NULL);
        CREATE TABLE guild_members (player INTEGER PRIMARY KEY REFERENCES players, guild INTEGER NOT NULL REFERENCES guilds, point INTEGER NOT NULL DEFAULT 0,
            claimed_on INTEGER NOT NULL DEFAULT 0, claimed INTEGER NOT NULL DEFAULT 0, since INTEGER NOT NULL);
        """,
        "-- Nothing new, but from here on tables are sealed.",
        """
        CREATE TABLE lot_boxes (player INTEGER NOT NULL REFERENCES players, product INTEGER NOT NULL, round INTEGER NOT NULL, PRIMARY KEY (player, product)) WITHOUT ROWID;
        CREATE TABLE lots_drawn (player INTEGER NOT NULL REFERENCES players, product INTEGER NOT NULL, segment INTEGER NOT NULL, count INTEGER NOT NULL,
            PRIMARY KEY (player, product, segment)) WITHOUT ROWID;
        CREATE TABLE draws_seen (player INTEGER NOT NULL REFERENCES players, lottery INTEGER NOT NULL, drawn TEXT NOT NULL, PRIMARY KEY (player, lottery)) WITHOUT ROWID;
        """,
        """
        CREATE TABLE guild_requests (player INTEGER PRIMARY KEY REFERENCES players, guild INTEGER NOT NULL REFERENCES guilds, sent INTEGER NOT NULL);
        CREATE TABLE guild_farewells (player INTEGER PRIMARY KEY REFERENCES players, time INTEGER NOT NULL, reason INTEGER NOT NULL);
        CREATE TABLE guild_notes (id INTEGER PRIMARY KEY AUTOINCREMENT, guild INTEGER NOT NULL REFERENCES guilds, player INTEGER NOT NULL REFERENCES players,
            text TEXT NOT NULL, created INTEGER NOT NULL);
        ALTER TABLE shared_resources ADD COLUMN guild INTEGER NOT NULL DEFAULT 0;
        """,
        """
        CREATE TABLE links (place TEXT PRIMARY KEY, player INTEGER NOT NULL REFERENCES players) WITHOUT ROWID;
        CREATE TABLE passphrases (player INTEGER PRIMARY KEY REFERENCES players, salt TEXT NOT NULL, digest TEXT NOT NULL, expires INTEGER NOT NULL, tries INTEGER NOT NULL);
        """,
        "CREATE TABLE tally (count INTEGER NOT NULL); INSERT INTO tally VALUES (0)",
        "CREATE TABLE starts (at INTEGER NOT NULL)",
    ];
}
