/*
 * Checks the helpers that several games share: a pool that lends copies of prefabs, a manager that
 * fades music, and one that limits sounds played at once. Each check builds its helper in a fresh
 * Stage and steps time by hand. The fades are read at chosen moments, so their waits and lengths
 * belong together.
 */
using SnakeRunner;

namespace Tests.Games;

/// <summary>What lends copies and plays sounds for several games.</summary>
[Collection("client")]
public class LenderTests
{
    /// <summary>
    /// Keeps both kinds of call in one number: ones count the loans announced, tens the returns.
    /// </summary>
    private sealed class Guest : Component, PrefabPoolManager.IPoolItem
    {
        public int Calls;

        void PrefabPoolManager.IPoolItem.OnSpawnFromPool() => Calls++;

        void PrefabPoolManager.IPoolItem.OnRecoverToPool() => Calls += 10;
    }

    [Fact]
    public void WhatComesBackFirstIsLentFirst()
    {
        using var stage = new Stage();
        var template = new SceneObject("Pool");
        var pool = template.Add<PrefabPoolManager>();
        pool.RootTrans = template.Transform;
        pool.mPrefabArr = [new() { assetPath = "guest", assetObj = new("Guest", typeof(Guest)) }];
        // The template only serves as a pattern; from here on the variable means the copy that
        // lives in the world.
        pool = stage.World.Instantiate(pool);
        Assert.Null(pool.Get("nobody"));

        var one = pool.Get("guest")!;
        var other = pool.Get("guest")!;
        pool.Recycle(one);
        // Given back twice, it must still be in the queue only once, or two borrowers would share
        // it.
        pool.Recycle(one);
        // Even a delay of 0 waits for a coming frame, so this one is still active right
        // afterwards.
        pool.Recycle(other, 0);
        Assert.Equal((false, true), (one.IsActive, other.IsActive));
        stage.Frames(2);
        Assert.False(other.IsActive);
        Assert.Same(one, pool.Get("guest"));
        // Lent twice and returned twice, yet 11: one loan announced and one return. The second
        // Recycle told it nothing.
        Assert.Equal(11, one.Get<Guest>()!.Calls);
        Assert.Same(other, pool.Get("guest"));

        var stranger = stage.World.Create("Stranger");
        // The pool did not lend this object and destroys it instead of keeping it.
        pool.Recycle(stranger);
        stage.Frames();
        Assert.True(stranger.IsDestroyed);
    }

    [Fact]
    public void MusicFadesIntoTheNextPiece()
    {
        using var stage = new Stage();
        var music = stage.World.Create<SoundManager>("Music");
        var source = music.mBGMSource = music.Object.Add<SoundSource>();
        var first = Long();
        var second = Long();
        music.PlayBGMusic(first, 0.8f, 0.5f, 0.5f);
        stage.Seconds(0.6f);
        Assert.Equal(0.8f, source.Volume);

        music.PlayBGMusic(second, 0.6f, 0.5f, 0.5f);
        stage.Seconds(0.25f);
        // Halfway through the fade out the first piece still plays, at half of 0.8. The second one
        // starts only after that.
        Assert.Same(first, source.Sound);
        Assert.Equal(0.4f, source.Volume, 0.05f);
        stage.Seconds(0.9f);
        Assert.Equal((second, 0.6f), (source.Sound, source.Volume));

        music.StopBGM(0.2f, 0.5f);
        stage.Seconds(0.3f);
        // The second number is a delay: after 0.3 seconds of 0.5 the fade has not begun.
        Assert.True(source.IsPlaying);
        music.StopBGM(0.2f, 0);
        // Asking for the same piece right after a stop must call the stop off.
        music.PlayBGMusic(second, 0.6f, 0.1f, 0.1f);
        stage.Seconds(0.4f);
        Assert.Equal((true, 0.6f), (source.IsPlaying, source.Volume));
        music.StopBGM(0.2f, 0);
        stage.Seconds(0.3f);
        Assert.False(source.IsPlaying);

        // Far longer than the whole check, so silence can only come from the manager and not from
        // the end of the sound.
        static Sound Long() => new() { Samples = new short[44100 * 2 * 60] };
    }

    [Fact]
    public void OfManyAddedBallsAFewAreHeard()
    {
        using var stage = new Stage();
        var sounds = stage.World.Create<ZavorUzaz.SoundManager>("Sounds");
        sounds.mOneShotSource = sounds.Object.Add<SoundSource>();
        sounds.ball_add = new() { Samples = new short[44100] };
        for (var ball = 0; ball < 10; ball++) sounds.Play_ball_add();
        // Ten calls without a frame between them leave four voices; the others are dropped.
        Assert.Equal(4, stage.World.Sounds.Voices.Count);
    }
}
