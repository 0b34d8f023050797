/// <summary>An empty text that catches touches.</summary>
[Engine.Lua.NotPatchable]
public class Touchable : Text
{
    public Touchable() => CatchesPointer = true;
}
