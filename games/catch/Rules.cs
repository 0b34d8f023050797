namespace Kesh;

/// <summary>Catch five, before three lie on the ground.</summary>
public sealed class Catch : ScriptGame<Catch>
{
    protected override string Script => "catch";
}
