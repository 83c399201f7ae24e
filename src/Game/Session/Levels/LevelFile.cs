using Corvane.Stages;
using Microsoft.Data.Sqlite;

namespace Corvane.Game.Session;

/// <summary>A database of levels, which is opened anew for each question and never written.</summary>
sealed class LevelFile(string path)
{
    readonly string connectionString =
        new SqliteConnectionStringBuilder { DataSource = path, Mode = SqliteOpenMode.ReadOnly, Pooling = false }.ToString();

    /// <summary>Asks for the id and the text of the row that has <c>$key</c>; null when there is none, or the file can't be read.</summary>
    public (int Id, string Text)? Find(string query, int key)
    {
        try
        {
            using var connection = new SqliteConnection(connectionString);
            connection.Open();
            using var command = connection.CreateCommand();
            command.CommandText = query;
            command.Parameters.AddWithValue("$key", key);
            using var row = command.ExecuteReader();
            return row.Read() && row[1] is string { Length: > 0 } text ? (row.GetInt32(0), text) : null;
        }
        catch (SqliteException error)
        {
            Log.Here.Warning($"Level {key} can't be read from {path}: {error.Message}");
            return null;
        }
    }
}
