/*
 * Gives each test a stage whose data lies in a new temporary folder, where At and Write prepare
 * files.
 */
namespace Tests.Games;

/// <summary>An empty world with a folder of its own.</summary>
public abstract class TeaserRoom : IDisposable
{
    private readonly DirectoryInfo folder = Directory.CreateTempSubdirectory();

    protected TeaserRoom() => Stage = new(new World(new Device(new Folders(AppContext.BaseDirectory, At("data")))));

    protected Stage Stage { get; }

    protected World World => Stage.World;

    public void Dispose()
    {
        // The stage goes first, so that nothing in its world still uses the folder when it is
        // deleted.
        Stage.Dispose();
        folder.Delete(true);
    }

    protected string At(string name) => Path.Combine(folder.FullName, name);

    protected void Write(string name, string text)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(At(name))!);
        File.WriteAllText(At(name), text);
    }
}
