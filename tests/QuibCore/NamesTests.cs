using Engine.Lua;
using Zuz.Script;

namespace Tests.QuibCore;

/// <summary>Scripts name what the games of this family share as if each game had its own.</summary>
[Collection("client")]
public sealed class NamesTests
{
    [Theory]
    [InlineData("JaroPinPuzzle", "JaroPinPuzzleGameEntry UI.JaroPinPuzzleSfxMgr Tutorial.TutorialMgr Tutorial.Tutorial QuibG.MonoFunc.QuibFunc_Drag UI3D")]
    [InlineData("JaroGridWorm", "QuibG.QuibGame QuibG.DelegateMgr QuibG.Fsm.QuibFsmState QuibGamePath VibrationMgr")]
    [InlineData("ZoraZav", "QuibLocalizeMgr SplineHelper Tutorial.ETutorialModule")]
    public void EachGameHasThem(string game, string names)
    {
        // The games open themselves to scripts as soon as one of them is used.
        _ = DiviveZeri.JaroGridWorm.GridWormEnter.Instance;
        using var lua = new LuaRuntime(LuaEnvironment.Types);
        foreach (var name in names.Split(' ')) Assert.True(lua.Types.Find($"DiviveZeri.{game}.{name}") is not null, name);
    }
}
