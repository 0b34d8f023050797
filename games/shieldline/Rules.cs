namespace Kesh;

/// <summary>Draw a line that keeps a friend safe from what falls.</summary>
public sealed class ShieldLine : ScriptGame<ShieldLine>
{
    protected override string Script => "shieldline";
}
