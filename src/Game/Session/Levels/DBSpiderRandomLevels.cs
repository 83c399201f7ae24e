using Corvane.Stages;
using Microsoft.Data.Sqlite;

namespace Corvane.Game.Session;

/// <summary>Reads deals from the level file that ships with the game.</summary>
public sealed class DBSpiderRandomLevels(string path)
{
    readonly string connectionString =
        new SqliteConnectionStringBuilder { DataSource = path, Mode = SqliteOpenMode.ReadOnly, Pooling = false }.ToString();

    /// <summary>The deal's text, or "" when it can't be read.</summary>
    public string GetLevel(int id)
    {
        try
        {
            using var connection = new SqliteConnection(connectionString);
            connection.Open();
            using var command = connection.CreateCommand();
            command.CommandText = "SELECT date FROM SpiderRandomLevels WHERE id = $id";
            command.Parameters.AddWithValue("$id", id);
            return command.ExecuteScalar() as string ?? "";
        }
        catch (SqliteException error)
        {
            Log.Here.Warning($"Level {id} can't be read from {path}: {error.Message}");
            return "";
        }
    }
}
