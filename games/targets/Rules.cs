using DiviveZeri.lib_Ordwin;

namespace Targets;

/// <summary>Pop what the carousel brings round, before time or darts run out.</summary>
public sealed class TargetsEnter : ScriptObjectGame<TargetsEnter>
{
    protected override string Folder => "targets";
}
