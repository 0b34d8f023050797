namespace DiviveZeri.lib_Ordwin;

/// <summary>Starts the game with its first frame: all that it needs stands below it.</summary>
public sealed class QuibGameEntry : Quib.QuibGameEntry
{
    protected override void OnStart() => StartInit();
}
