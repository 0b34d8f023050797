namespace KeshPuzzlewick.Plugins.Corvid.XodaCore.Update;

/// <summary>Fetches the rest while one plays. Whoever listens is another component of its object.</summary>
public sealed class DownloadByStepManager : Component
{
    protected override void OnStart() => Object.Add<DownloadView>().DownloadByStep();
}
