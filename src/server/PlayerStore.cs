using System.Text.Json;
using Game.Protobuf;
using Microsoft.Data.Sqlite;
using Shared.App.Features.Game;
using Shared.App.Features.Game.Model;
using Shared.Platform.Logger;
using Shared.Player;
using SQLitePCL;
using Util;

namespace Moxa.Server;

/// <summary>Keeps players in a database file. Data that a method has stored isn't lost when the process or the machine stops.</summary>
internal sealed class PlayerStore : IDisposable
{
    private const string SavePlayer = """
        INSERT INTO players (id, game, inbox, tokens, last_command, ahead, saved)
        VALUES ($id, $game, $inbox, $tokens, $last, $ahead, julianday('now'))
        ON CONFLICT (id) DO UPDATE SET game = excluded.game, inbox = excluded.inbox, tokens = excluded.tokens,
            last_command = excluded.last_command, ahead = excluded.ahead, saved = excluded.saved
        """;

    /// <summary>
    /// Adds a newcomer, and deletes all but the last million. Players don't lose their games by this: they send a command within a minute,
    /// and are then stored in the table "players".
    /// </summary>
    private const string AddNewcomer = """
        INSERT OR REPLACE INTO newcomers (id, start, design) VALUES ($id, $start, $design);
        DELETE FROM newcomers WHERE rowid <= last_insert_rowid() - 1000000
        """;

    private readonly Lock _lock = new();
    private readonly IDisposable _folder;
    private readonly SqliteConnection _database;

    /// <summary>A connection for reading, which doesn't wait for writes.</summary>
    private readonly SqliteConnection _reader;
    private readonly Lock _readerLock = new();

    /// <summary>The saves that wait for the disk.</summary>
    private readonly List<PendingSave> _waiting = [];
    private bool _disposed;

    /// <param name="replaceDamaged">Whether to move a damaged file aside and start with an empty store.</param>
    public PlayerStore(string folder, bool replaceDamaged)
    {
        var file = Path.Combine(folder, "players.db");
        _folder = FolderLock.Take(folder);
        var connection = new SqliteConnectionStringBuilder { DataSource = file, Pooling = false }.ToString();
        (_database, _reader) = (new(connection), new(connection));
        try
        {
            Open();
            if (replaceDamaged) Verify();
        }
        catch (Exception e) when (replaceDamaged && IsDamage(e))
        {
            Log.Error(new InvalidDataException($"{file} is damaged. It is kept as {MoveAside(file)}.", e));
            WasReplaced = true;
            Open();
        }
    }

    public bool WasReplaced { get; }

    public bool Has(string id) => Ask<string>("SELECT id FROM players WHERE id = $id", ("$id", id)) is not null;

    /// <summary>Returns the size of the player's compressed game in bytes, without reading the game.</summary>
    public int SizeOf(string id) => (int)(Ask<object>("SELECT length(game) FROM players WHERE id = $id", ("$id", id)) as long? ?? 0);

    public string? FindLastPlayed() => Ask<string>("SELECT id FROM players ORDER BY saved DESC, rowid DESC LIMIT 1");

    public PlayerRecord? Find(string id)
    {
        lock (_readerLock)
        {
            using var command =
                Prepare(_reader, "SELECT game, inbox, tokens, last_command, ahead FROM players WHERE id = $id", ("$id", id));
            using var row = command.ExecuteReader();
            if (!row.Read()) return null;
            var serializer = ProtoSerializer.Instance;
            var inbox = row.GetFieldValue<byte[]>(1);
            return new PlayerRecord(
                id,
                serializer.Deserialize<SavedBlob>(row.GetFieldValue<byte[]>(0)),
                inbox.Length == 0 ? [] : [.. serializer.Deserialize<Inbox>(inbox).Commands],
                JsonSerializer.Deserialize<Dictionary<string, bool>>(row.GetString(2))!,
                row.IsDBNull(3) ? null : row.GetString(3),
                row.IsDBNull(4) ? default : TimeSpan.FromTicks(row.GetInt64(4)));
        }
    }

    /// <summary>
    /// Saves a player. Saves that arrive while the disk is busy share one transaction, so that they don't wait for each other.
    /// </summary>
    public Task Save(PlayerRecord player)
    {
        var serializer = ProtoSerializer.Instance;
        return Save(SavePlayer,
            ("$id", player.Id),
            ("$game", serializer.Serialize(player.Game)),
            ("$inbox", serializer.Serialize(new Inbox([.. player.Inbox]))),
            ("$tokens", JsonSerializer.Serialize(player.Tokens)),
            ("$last", player.LastCommand ?? (object)DBNull.Value),
            ("$ahead", player.Ahead.Ticks));
    }

    /// <summary>Stores what is needed to create the newcomer's game again.</summary>
    public Task Note(Newcomer newcomer) => Save(AddNewcomer,
        ("$id", newcomer.Id), ("$start", newcomer.Start.Ticks), ("$design", newcomer.Design));

    public Newcomer? FindNewcomer(string id)
    {
        lock (_readerLock)
        {
            using var command = Prepare(_reader, "SELECT start, design FROM newcomers WHERE id = $id", ("$id", id));
            using var row = command.ExecuteReader();
            return row.Read() ? new(id, new DateTime(row.GetInt64(0), DateTimeKind.Utc), row.GetString(1)) : null;
        }
    }

    private Task Save(string statement, params (string Name, object Value)[] values)
    {
        var save = new PendingSave(new(TaskCreationOptions.RunContinuationsAsynchronously), statement, values);
        bool isFirst;
        lock (_waiting)
        {
            isFirst = _waiting.Count == 0;
            _waiting.Add(save);
        }
        if (isFirst) SaveWaiting();
        return save.Stored.Task;
    }

    /// <summary>Keeps the design data for players who still use it after an update. The last ten versions are enough.</summary>
    public void KeepDesign(string version, byte[] package) => Run("""
        INSERT OR REPLACE INTO designs VALUES ($version, $package);
        DELETE FROM designs WHERE rowid NOT IN (SELECT rowid FROM designs ORDER BY rowid DESC LIMIT 10);
        """, ("$version", version), ("$package", package));

    public byte[]? FindDesign(string version) => Ask<byte[]>("SELECT package FROM designs WHERE version = $version", ("$version", version));

    /// <summary>
    /// Whether the game can only be opened with its account. False until the game is first played with the account, because before that,
    /// the device may not know that its game was linked.
    /// </summary>
    public bool IsClaimed(string id) => Ask<string>("SELECT account FROM players WHERE id = $id AND claimed = 1", ("$id", id)) is not null;

    public bool HasAccount(string id) => Ask<string>("SELECT account FROM players WHERE id = $id", ("$id", id)) is not null;

    public void Claim(string account) =>
        Run("UPDATE players SET claimed = 1 WHERE account = $account AND claimed IS NULL", ("$account", account));

    public string? FindByAccount(string account) => Ask<string>("SELECT id FROM players WHERE account = $account", ("$account", account));

    /// <summary>Links the player's game to the account, and unlinks the game that the account had before.</summary>
    public void Link(string id, string account)
    {
        lock (_lock)
        {
            // Check this first, or the account would lose its current game and get no other.
            if (!Has(id)) throw new InvalidGameState();
            // Disposing of the transaction after a failure matters: if it stayed open, all later writes would be lost with it.
            using var both = _database.BeginTransaction();
            Run("""
                UPDATE players SET account = NULL, claimed = NULL WHERE account = $account AND id <> $id;
                UPDATE players SET account = $account WHERE id = $id;
                """, ("$id", id), ("$account", account));
            both.Commit();
        }
    }

    public void Dispose()
    {
        lock (_lock)
            lock (_readerLock)
            {
                _disposed = true;
                _reader.Dispose();
                _database.Dispose();
                _folder.Dispose();
            }
    }

    /// <summary>Whether the file is damaged. A full, busy or inaccessible disk doesn't count as damage.</summary>
    private static bool IsDamage(Exception e) => e is InvalidDataException or SqliteException
    {
        SqliteErrorCode: not (raw.SQLITE_FULL or raw.SQLITE_IOERR or raw.SQLITE_CANTOPEN or raw.SQLITE_BUSY or raw.SQLITE_NOMEM),
    };

    private void SaveWaiting()
    {
        lock (_lock)
        {
            PendingSave[] saves;
            lock (_waiting)
            {
                saves = [.. _waiting];
                _waiting.Clear();
            }
            try
            {
                ObjectDisposedException.ThrowIf(_disposed, this);
                using var all = _database.BeginTransaction();
                foreach (var save in saves) Run(save.Statement, save.Values);
                all.Commit();
                foreach (var save in saves) save.Stored.SetResult();
            }
            catch (Exception e) { foreach (var save in saves) save.Stored.SetException(e); }
        }
    }

    private void Open()
    {
        _database.Open();
        Run("""
            PRAGMA journal_mode = WAL;
            PRAGMA synchronous = FULL;
            CREATE TABLE IF NOT EXISTS players (id TEXT PRIMARY KEY, account TEXT UNIQUE, game BLOB NOT NULL, inbox BLOB NOT NULL, tokens TEXT NOT NULL);
            CREATE TABLE IF NOT EXISTS designs (version TEXT PRIMARY KEY, package BLOB NOT NULL);
            CREATE TABLE IF NOT EXISTS newcomers (id TEXT PRIMARY KEY, start INTEGER NOT NULL, design TEXT NOT NULL);
            """);
        _reader.Open();
        AddColumn("last_command", "TEXT");
        AddColumn("claimed", "INTEGER");
        AddColumn("saved", "REAL");
        AddColumn("ahead", "INTEGER");
    }

    private void Verify()
    {
        if (Ask<string>("PRAGMA integrity_check") is var verdict and not "ok") throw new InvalidDataException(verdict);
        // Fails when a column is missing, or when the file is read-only.
        Run("""
            UPDATE players SET (id, account, game, inbox, tokens) = (id, account, game, inbox, tokens) WHERE FALSE;
            UPDATE designs SET (version, package) = (version, package) WHERE FALSE;
            UPDATE newcomers SET (id, start, design) = (id, start, design) WHERE FALSE;
            """);
    }

    private string MoveAside(string file)
    {
        _reader.Close();
        _database.Close();
        var aside = DamagedFile.NameFor(file);
        foreach (var ending in (string[])["", "-wal", "-shm"])
            if (File.Exists(file + ending)) File.Move(file + ending, aside + ending, overwrite: true);
        return aside;
    }

    /// <summary>Adds a column that the stores of the first servers don't have.</summary>
    private void AddColumn(string name, string type)
    {
        if (Ask<string>("SELECT name FROM pragma_table_info('players') WHERE name = $name", ("$name", name)) is null)
            Run($"ALTER TABLE players ADD COLUMN {name} {type}");
    }

    private T? Ask<T>(string question, params ReadOnlySpan<(string Name, object Value)> values) where T : class
    {
        lock (_readerLock)
        {
            using var command = Prepare(_reader, question, values);
            return command.ExecuteScalar() as T;
        }
    }

    private void Run(string statement, params ReadOnlySpan<(string Name, object Value)> values)
    {
        lock (_lock)
        {
            using var command = Prepare(_database, statement, values);
            command.ExecuteNonQuery();
        }
    }

    private SqliteCommand Prepare(SqliteConnection connection, string text, params ReadOnlySpan<(string Name, object Value)> values)
    {
        ObjectDisposedException.ThrowIf(_disposed, this);
        var command = connection.CreateCommand();
        command.CommandText = text;
        foreach (var (name, value) in values) command.Parameters.AddWithValue(name, value);
        return command;
    }

    private sealed record PendingSave(TaskCompletionSource Stored, string Statement, (string Name, object Value)[] Values);
}
