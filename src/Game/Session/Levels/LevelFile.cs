using Corvane.Stages;
using Microsoft.Data.Sqlite;

namespace Corvane.Game.Session;

/// <summary>A database of levels, which is opened again for each query. The game only reads it.</summary>
sealed class LevelFile(string path)
{
    readonly string connectionString =
        new SqliteConnectionStringBuilder { DataSource = path, Mode = SqliteOpenMode.ReadOnly, Pooling = false }.ToString();

    /// <summary>Runs a statement once for each text, which it gets as <c>$text</c>: all of them or none.</summary>
    /// <param name="createTable">The statement that creates the table if it is missing.</param>
    /// <param name="insert">The statement that adds a row.</param>
    /// <param name="texts">The deals.</param>
    public void Import(string createTable, string insert, IEnumerable<string> texts)
    {
        using var connection = new SqliteConnection(new SqliteConnectionStringBuilder(connectionString) { Mode = SqliteOpenMode.ReadWrite }.ToString());
        connection.Open();
        using var transaction = connection.BeginTransaction();
        using var command = new SqliteCommand(createTable, connection, transaction);
        command.ExecuteNonQuery();
        command.CommandText = insert;
        var parameter = command.Parameters.Add("$text", SqliteType.Text);
        foreach (var text in texts)
        {
            parameter.Value = text;
            command.ExecuteNonQuery();
        }
        transaction.Commit();
    }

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
