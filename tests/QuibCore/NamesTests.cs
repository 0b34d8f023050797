/*
 * Checks the names that Lua scripts use to reach types and managers, each under DiviveZeri and the
 * name of its game. The first test only looks types up; the others start a game in a TestHost,
 * make its world the current one and run Lua against it. The static calls in the scripts depend on
 * that world, so Use must come before them.
 */
using Client.Games;
using Engine.Lua;
using Zuz.Script;

namespace Tests.QuibCore;

/// <summary>Scripts name what the games of this family share as if each game had its own.</summary>
[Collection("client")]
public sealed class NamesTests
{
    [Theory]
    [InlineData("JaroPinPuzzle", "JaroPinPuzzleGameEntry UI.JaroPinPuzzleSfxMgr Tutorial.TutorialMgr Tutorial.Tutorial QuibG.MonoFunc.QuibFunc_Drag UI3D")]
    [InlineData("JaroGridWorm", "QuibG.QuibGame QuibG.DelegateMgr QuibG.Fsm.QuibFsmState QuibG.MonoFunc.QuibTriggerEnter2DRelay VibrationMgr")]
    [InlineData("JaroNodeRope", "QuibG.QuibReferCollection QuibG.QuibReferCollectionData")]
    [InlineData("ZoraZav", "QuibLocalizeMgr SplineHelper Tutorial.ETutorialModule EffectFollow ParticleSystemColorType")]
    [InlineData("JaroHostageRig", "UIMgr ConfigMgr QuibLoadMgr")]
    [InlineData("JaroPinPuzzle", "Level.QuibLevel Build.SplineSetTemplates")]
    public void EachGameHasThem(string game, string names)
    {
        // The games open themselves to scripts as soon as one of them is used.
        _ = DiviveZeri.JaroGridWorm.GridWormEnter.Instance;
        using var lua = new LuaRuntime(LuaEnvironment.Types);
        // The name is passed as the message, so a failure tells which type is missing.
        foreach (var name in names.Split(' ')) Assert.True(lua.Types.Find($"DiviveZeri.{game}.{name}") is not null, name);
    }

    /// <summary>Also one that is switched off, as the lessons are.</summary>
    [Theory]
    [InlineData("slide", "Dezi", "DeziSfxMgr ConfigMgr QuibLocalizeMgr")]
    [InlineData("pins", "JaroPinPuzzle", "JaroPinPuzzleSfxMgr TutorialMgr QuibLoadMgr")]
    [InlineData("worm", "JaroGridWorm", "VfxMgr TutorialMgr ConfigMgr")]
    [InlineData("bubbles", "ZoraZav", "VfxMgr QuibVfxMgr UIMgr")]
    public void ScriptsFindManagersByTheNamesOfTheirGame(string page, string game, string names)
    {
        // The page name and the script name of a game differ, as "slide" and "Dezi" do; the first
        // finds the game and the second builds the Lua path.
        using var host = new Games.TestHost(GamePage.Games.First(known => known.Name == page).Game);
        host.Play();
        // Lets the game start up before its managers are asked for.
        host.Stage.Seconds(1);
        using var use = host.Game.World!.Use();
        using var lua = new LuaRuntime(LuaEnvironment.Types);
        foreach (var name in names.Split(' '))
            Assert.True(lua.Run($"return DiviveZeri.{game}.QuibG.QuibGame.GetMgrByName('{name}') ~= nil") is [true], name);
        // The pattern asks for exactly one result, a string, equal to the name under which scripts
        // know the game.
        Assert.True(lua.Run($"return DiviveZeri.{game}.QuibGamePath.Instance.gameName") is [string own] && own == game);
    }

    /// <summary>Each kind as what it is; a template comes to life in the world of the game.</summary>
    [Fact]
    public void ScriptsLoadByPathThroughTheHost()
    {
        using var host = new Games.TestHost(DiviveZeri.JaroGridWorm.GridWormEnter.Instance);
        host.Play();
        using var lua = new LuaRuntime(LuaEnvironment.Types);
        // Only the requests are made while the world is in use. The callbacks run later, in
        // Deliver, when it no longer is, and the prefab must still land in the loader's world.
        using (host.Game.World!.Use())
            lua.Run("""
                loader, heard = DiviveZeri.JaroGridWorm.QuibG.QuibGame.GetMgrByName('QuibLoadMgr'), {}
                loader:LoadText('words', '', function(text) heard[1] = text end)
                loader:LoadPrefab('coin', '', function(coin) heard[2] = coin.Name .. tostring(coin.World == loader.World) end)
                loader:LoadTexture2D('coin', '', function(picture) heard[3] = tostring(picture) end)
                """);
        // Answers each path but "words" with an object, also the request for a picture. That
        // callback therefore gets nil, while the prefab arrives as a clone, which gives
        // "Coin(Clone)true".
        host.Deliver(path => path == "words" ? new TextAsset("hello") : new SceneObject("Coin"));
        Assert.Equal("hello Coin(Clone)true nil", lua.Run("return table.concat(heard, ' ')")[0]);
    }

    /// <summary>In the others it is a field of their root.</summary>
    [Fact]
    public void OneGameTellsOfItsFramesByItsClass()
    {
        using var host = new Games.TestHost(DiviveZeri.JaroPinPuzzle.PinPuzzleEnter.Instance);
        host.Play();
        using var use = host.Game.World!.Use();
        using var lua = new LuaRuntime(LuaEnvironment.Types);
        // The function is global so that the later chunk can name the same one when it
        // unsubscribes; a local would be gone by then.
        lua.Run("frames, game = 0, DiviveZeri.JaroPinPuzzle.QuibG.QuibGame  function count() frames = frames + 1 end  game.add_onUpdate(count)");
        host.Stage.Frames(5);
        lua.Run("game.remove_onUpdate(count)");
        host.Stage.Frames(5);
        // Five frames are counted while subscribed and none of the five after. Convert accepts
        // whichever number type Lua hands back.
        Assert.Equal(5, Convert.ToInt32(lua.Run("return frames")[0]));
    }

    [Fact]
    public void ScriptsChooseThePitchOfASound()
    {
        using var host = new Games.TestHost(DiviveZeri.JaroGridWorm.GridWormEnter.Instance);
        host.Play();
        using var use = host.Game.World!.Use();
        using var lua = new LuaRuntime(LuaEnvironment.Types);
        // The third argument is the pitch. 1.5 has an exact binary form, so it can be compared
        // without a tolerance.
        Assert.True(lua.Run("return DiviveZeri.JaroGridWorm.QuibG.QuibGame.GetMgrByName('QuibSfxMgr'):PlaySfxForAWhile('coin', 1, 1.5).Pitch")
            is [double and 1.5]);
    }
}
