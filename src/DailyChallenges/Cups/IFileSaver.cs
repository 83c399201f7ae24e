namespace Corvane.DailyChallenges;

/// <summary>Keeps the files of the tasks that ask for it.</summary>
public interface IFileSaver<in T>
{
    bool Exists(T uid);

    void Save(T uid, byte[] bytes);

    void Delete(T uid);

    void DeleteDirectory(string path);
}
