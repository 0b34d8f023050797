/*
 * Checks what skills and states do to the heroes on the stage: triggers, particles, greyness,
 * speed, place and size, light and shadow. The tests build a small timeline or behaviour by hand,
 * bind it to a hero, let the battle run for part of a second and read the result. Many do so twice
 * with the same clip or hero, since clips are shared and hold what was bound last. Those that need
 * the object pool set it up first and destroy it at their end.
 */
using Zuz.Battle;

namespace Tests.Battle;

/// <summary>
/// Shares its collection with BarTests, so xUnit does not run the two at the same time.
/// </summary>
[Collection("client")]
public sealed class EffectTests : IDisposable
{
    /// <summary>
    /// The ids 1 and 2 are those that the tests pass to GetRole.
    /// </summary>
    private readonly SmallBattle battle = new SmallBattle().Heroes(1, 2);

    public void Dispose() => battle.Dispose();

    /// <summary>
    /// The clip begins at 0.5 of a timeline that lasts 1. The first round plays past it; the second
    /// stops at 0.2, before the clip has begun, and the trigger must be pulled even so.
    /// </summary>
    [Fact]
    public void ATriggerIsPulledOnceAlsoWhenTheSkillIsCutShort()
    {
        using var _ = battle.Use();
        var hero = battle.Stage.World.Create<Animator>("Hero");
        var pulled = 0;
        hero.Controller = new()
        {
            Parameters = [new("wave", ParameterKind.Trigger)],
            States = [new("idle", null, new AnimatorTransition("wave", new Condition("wave")) { Seconds = 0 }),
                new("wave", null, AnimatorTransition.AtEnd("idle"))],
        };
        hero.StateEntered += state => pulled += state == "wave" ? 1 : 0;
        foreach (var isCut in new[] { false, true })
        {
            var timeline = new Timeline { OwnLength = 1 };
            var track = new AnimationTriggerTrack();
            track.Add(new AnimationTriggerClip { template = { trigger = "wave" } }, 0.5f, 0.1f);
            timeline.Tracks.Add(track);
            var player = battle.Player.eventDirector!;
            player.Timeline = timeline;
            player.Bind(track, hero);
            player.Play();

            battle.Seconds(isCut ? 0.2f : 1.2f);
            player.Stop();
            // Time after the stop shows whether a second pull follows late.
            battle.Seconds(1.2f);
            // The count runs on through both rounds, so one pull in each makes 1 and then 2.
            Assert.Equal(isCut ? 2 : 1, pulled);
        }
    }

    /// <summary>All who use a skill share its timeline.</summary>
    [Fact]
    public void ASkillThatHitsNobodyLeavesTheLastOneAlone()
    {
        using var _ = battle.Use();
        var last = battle.Player.GetRole(2, false)!;
        last.roleGO = last.node!.Object;
        var hero = battle.Player.GetRole(1, false)!;
        var effects = new ParticleSpawnTrack { bindingStamp = TrackBindingStamp.Binding_Dest };
        var effect = new ParticleSpawnClip();
        effects.Add(effect, 0, 0.1f);
        var moves = new AnimationTriggerTrack();
        // Begins with a foreign animator, so the null below proves that binding has overwritten
        // it.
        var move = new AnimationTriggerClip { animator = battle.Stage.World.Create<Animator>("Somebody else") };
        moves.Add(move, 0, 0.1f);
        hero.director!.Timeline = new() { Tracks = [effects, moves] };
        // The first round hits hero 2, the second nobody. The clips are the same, so the effect
        // would keep hero 2 as its parent unless binding cleared it.
        foreach (var targets in new List<List<uint>>[] { [[2]], [] })
        {
            foreach (var output in hero.director.Timeline.Outputs)
                new BattleTracksBinding().Bind(hero.director, output, new() { player = battle.Player, role = hero, targets = targets });
            hero.director.Play();
            Assert.Equal((targets.Count > 0 ? last.roleGO.Transform : null, null), (effect.parent, move.animator));
            hero.director.Stop();
        }
    }

    [Fact]
    public void ACardThatIsHalfGreyIsSeenSo()
    {
        using var _ = battle.Use();
        var node = battle.Player.GetRole(1, false)!.node!;
        // The figure has to be there before the card is added, for the test expects its material
        // in the card's list straight away.
        battle.Stage.World.Create<SpriteRenderer>("Figure", node.Transform).Material = new("sprite");
        node.card = node.Object.Add<Card>();
        var material = Assert.Single(node.card.materials.Values.SelectMany(list => list));
        new GraynessBehaviour { node = node, curve = Curve.Constant(0.5f) }.UpdateGrayScale(1);
        Assert.Equal((0.5f, "GRAY_ON"), (material.Values.Get("_Grayness").X, string.Join(' ', material.Keywords)));
        // At 0 the keyword must go as well, not just the number, or the material would keep its
        // grey variant.
        new GraynessBehaviour { node = node, curve = Curve.Constant(0) }.UpdateGrayScale(1);
        Assert.Empty(material.Keywords);
    }

    [Fact]
    public void ASlowMomentDoesNotEndAPause()
    {
        using var _ = battle.Use();
        var timeline = new Timeline { OwnLength = 1 };
        var track = new TimelineTrack();
        var clock = battle.Stage.World.Clock;
        track.Add(new BulletTimeClip { template = { BulletTimeTimeScale = 0.5f } }, 0, 0.2f);
        timeline.Tracks.Add(track);
        battle.Player.eventDirector!.Play(timeline);
        battle.Seconds(0.1f);
        Assert.InRange(clock.Scale, 0.5f, 0.95f);
        // The pause comes in the middle of the slow moment. Whatever the clip still does to the
        // scale, on its way or at its end, must leave this 0 alone.
        clock.Scale = 0;
        battle.Seconds(0.2f);
        Assert.Equal(0, clock.Scale);
    }

    [Fact]
    public void TheMostImportantStateIsShownAndTheNextOneWhenItIsOver()
    {
        using var _ = battle.Use();
        var manager = battle.Stage.World.Create<BattleFxManager>("States");
        var node = battle.Player.GetRole(2, false)!.node!;
        // An effect outside the world that serves as a template; its name tells the test which one
        // is shown.
        SceneObject Effect(string name, int priority)
        {
            var made = new SceneObject(name, typeof(Emitter), typeof(ParticleBuff));
            made.Get<ParticleBuff>()!.priority = priority;
            return made;
        }

        var hot = Effect("hot", 1);
        var frozen = Effect("frozen", 5);
        string? Shown() => manager.buffFx[node].playingData?.effectTemplate!.Name;

        manager.AddBuffFx(node, 1, 1, hot);
        manager.AddBuffFx(node, 2, 1, frozen);
        // The same state is gained twice and must be lost twice: after the first removal below,
        // frozen is still shown.
        manager.AddBuffFx(node, 2, 1, frozen);
        Assert.Equal("frozen", Shown());
        manager.RemoveBuffFx(node, 2, 1);
        Assert.Equal("frozen", Shown());
        manager.RemoveBuffFx(node, 2, 1);
        // Hot was added first and kept waiting behind the higher priority, 5 against 1; it is
        // shown again without being added anew.
        Assert.Equal("hot", Shown());
        manager.Reset();
        Assert.Null(Shown());
    }

    [Fact]
    public void StatesThatAreGainedByACardThatRocksAreUprightOnceItRests()
    {
        using var _ = battle.Use();
        Zuz.Base.GameObjectPool.Initialize();
        var hero = battle.Player.GetRole(2, false)!;
        var bars = battle.Stage.World.Create<BattleHudManager>("Bars");
        bars.style = new() { buffIcons = new() { m_SpriteMaps = { ["hot"] = new() } }, buffTemplate = new("Sign") };
        var hud = battle.Stage.World.Create<BattleHud>("Bar", bars.Transform);
        hud.buffList = hud.Transform;
        // Hero and bar are caught in the middle of rocking, 15 degrees aslant, when the state is
        // gained.
        hero.node!.Transform.LocalEuler = hud.Transform.LocalEuler = new(0, 0, 15);
        hud.AddBuff(hero, 1, "hot");
        battle.Stage.World.Create<BattleFxManager>("States").AddBuffFx(hero.node, 1, 1, new SceneObject("hot", typeof(ParticleBuff)));
        var glow = hero.node.GetBelow<ParticleBuff>()!;
        // The local turn counts. A sign that was upright in the world now would have -15 degrees
        // here and hang aslant once its parent is back at 0.
        Assert.Equal([Quaternion.Identity, Quaternion.Identity], [hud.buffs[hero.id][1].Icon.Transform.LocalRotation, glow.Transform.LocalRotation]);
        Zuz.Base.GameObjectPool.Destroy();
    }

    /// <summary>Scripts may let a hero play several skills at once.</summary>
    [Fact]
    public void WhoeverIsHitAgainWhileHeStillRocksRestsAtHisPlaceAfterwards()
    {
        using var _ = battle.Use();
        var node = battle.Player.GetRole(2, false)!.node!;
        node.card = node.Object.Add<Card>();
        var track = new TransformAnimationTrack();
        // Rises from 0 to 1 in half a second, so 0.2 seconds bring it to 0.4.
        var motion = new Clip("hit", 0.5f).Add("", "Position", null, Curve.Linear((0, 0), (0.5f, 1)));
        track.Add(new TransformAnimationClip { template = { clip = motion } }, 0, 0.5f);
        // The second player starts while the first has 0.3 seconds to go, on the same track and
        // node.
        foreach (var name in new[] { "First", "Second" })
        {
            var player = battle.Stage.World.Create<TimelinePlayer>(name);
            player.Timeline = new() { Tracks = [track] };
            player.Bind(track, node);
            player.Play();
            battle.Seconds(0.2f);
            // Holds for the second round, too: the motion counts from the place of rest. Counted
            // from the 0.4 already reached, it would be at about 0.8.
            Assert.InRange(node.Transform.LocalPosition.Y, 0.3f, 0.5f);
        }

        battle.Seconds(1);
        // Both motions are over. Had the second taken the raised place for the place of rest, the
        // node would stay there.
        Assert.Equal(default, node.Transform.LocalPosition);
    }

    [Fact]
    public void WhoLeapsOutAgainBeforeHeIsBackFindsHisPlaceAsLargeAsItWas()
    {
        using var _ = battle.Use();
        var node = battle.Player.GetRole(1, false)!.node!;
        node.card = battle.Stage.World.Create("Card", node.Transform, typeof(CardConfig), typeof(Card)).Get<Card>();
        node.manager = battle.Stage.World.Create<BattleActorManager>("Actors");
        node.manager.hub = battle.Player.hub!;
        node.manager.hub.jumpoutManager = battle.Stage.World.Create<BattleJumpoutManager>("Leaps");
        var track = new JumpoutTrack();
        track.Add(new JumpoutClip { template = { inner = new() { scaleFactor = 0.8f } } }, 0, 0.5f);
        // The first leap lasts 0.5 seconds and the second begins after 0.2, while the card is
        // still small.
        foreach (var name in new[] { "First", "Second" })
        {
            var player = battle.Stage.World.Create<TimelinePlayer>(name);
            player.Timeline = new() { Tracks = [track] };
            player.Bind(track, node);
            player.Play();
            battle.Seconds(0.2f);
            // The factor applies to the size at rest: in the second round 0.8 again, not 0.8 * 0.8
            // = 0.64.
            Assert.Equal(0.8f, node.Transform.LocalScale.X);
        }

        battle.Seconds(1);
        // The second leap must give back the full size, not the 0.8 that it found when it began.
        Assert.Equal(Vector3.One, node.Transform.LocalScale);
    }

    /// <summary>The second time begins after the first one, or in the middle of it in another skill.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoIsHurriedTwiceGoesOnAtHisOwnPace(bool isAtOnce)
    {
        using var _ = battle.Use();
        var hero = battle.Stage.World.Create<Animator>("Hero");
        hero.Speed = 2;
        var first = new AnimationSpeedTrack();
        // At once means two tracks in two players, the second started at 0.2 while the first clip
        // runs until 0.3. Otherwise both clips lie on one track, from 0 to 0.3 and from 0.3 to
        // 0.6.
        var second = isAtOnce ? new AnimationSpeedTrack() : first;
        first.Add(new AnimationSpeedClip { template = { speed = 0.5f } }, 0, 0.3f);
        second.Add(new AnimationSpeedClip { template = { speed = 4 } }, isAtOnce ? 0 : 0.3f, 0.3f);
        // When both names stand for one track, Distinct leaves a single player to run it.
        foreach (var track in new[] { first, second }.Distinct())
        {
            var player = battle.Stage.World.Create<TimelinePlayer>("Skill");
            player.Timeline = new() { Tracks = [track] };
            player.Bind(track, hero);
            player.Play();
            battle.Seconds(0.2f);
            Assert.NotEqual(2, hero.Speed);
        }

        battle.Seconds(1);
        // The second clip finds a speed that the first one has changed; what comes back must still
        // be the hero's own 2.
        Assert.Equal(2, hero.Speed);
    }

    [Fact]
    public void AThingThatASkillShowsIsEachTimeWhereItsHeroIs()
    {
        using var _ = battle.Use();
        Zuz.Base.GameObjectPool.Initialize();
        var shield = new SceneObject("Shield");
        shield.Transform.LocalPosition = Vector3.UnitY;
        var hero = battle.Stage.World.Create("Hero");
        // The hero moves between the two showings. The shield keeps its own height of 1 above him,
        // so (3, 1, 0) is followed by (5, 1, 0), even if the pool hands out the same thing again.
        foreach (var place in new[] { 3, 5 })
        {
            hero.Transform.Position = new(place, 0, 0);
            var shown = new PlayablePrefabBehaviour { objectTemplate = shield, source = hero };
            shown.OnPlay(null!, default);
            Assert.Equal(new(place, 1, 0), shown.instance!.Transform.Position);
            shown.OnGraphStop(null!);
        }

        Zuz.Base.GameObjectPool.Destroy();
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AStreakIsSeenWhereverItsParticlesAreAndGoesAgain(bool isBelow)
    {
        using var _ = battle.Use();
        Zuz.Base.GameObjectPool.Initialize();
        var streak = battle.Player.factory.CreateEpisode<EpisodeWinningStreak>(battle.Player);
        streak.caster = 1;
        streak.prefab = new SceneObject("Streak");
        // The emitter sits either on the prefab itself or on a child; the streak has to find it in
        // both cases.
        var sparks = isBelow ? new SceneObject("Sparks") : streak.prefab;
        sparks.Add<Emitter>().Duration = 0.5f;
        if (isBelow) sparks.Transform.SetParent(streak.prefab.Transform);
        streak.Play(false);
        battle.Seconds(0.1f);
        Assert.True(battle.Stage.World.Find<Emitter>() is { IsPlaying: true });
        // Also when the stage is hidden for a moment.
        battle.Player.hub!.Object.SetActive(false);
        battle.Player.hub.Object.SetActive(true);
        battle.Seconds(0.5f);
        // 0.6 seconds have passed, more than the 0.5 that the emitter lasts, so the streak must
        // have taken its particles away.
        Assert.Null(battle.Stage.World.Find<Emitter>());
        Zuz.Base.GameObjectPool.Destroy();
    }

    [Fact]
    public void AnEffectInTheShapeOfAPlaceLiesInItAtWhateverAngleItsPicturesBegin()
    {
        using var _ = battle.Use();
        var world = battle.Stage.World;
        var camera = world.Create<Camera>("Camera");
        camera.Transform.Position = new(0, 0, -10);
        var node = battle.Player.GetRole(1, false)!.node!;
        // A square of side 1 made of two triangles that share the diagonal from corner 0 to corner
        // 2.
        node.gridMesh = new() { Positions = [default, Vector3.UnitY, new(1, 1, 0), Vector3.UnitX], Triangles = [0, 1, 2, 0, 2, 3] };
        var effect = world.Create<Emitter>("Shine");
        effect.Object.Tag = "Grid";
        effect.Material = new("sprite");
        // One particle without speed, so there is exactly one place to look at.
        effect.Bursts = [new(0, 1)];
        effect.Speed = 0;
        effect.Turn = 90;
        ParticleUtility.ReplaceMeshForNode(effect.Object, node);
        effect.Play();
        battle.Stage.Frames(2);
        var painter = new Painter();
        world.Drawing.List(camera, painter);
        // The 90 degrees set above would turn the X axis of the place onto Y. A 0 here means that
        // the shape lies straight in its square.
        Assert.Equal(0, Assert.Single(painter.Places.ToArray()).X.Y);
    }

    /// <summary>It is dark already when he is lit.</summary>
    [Fact]
    public void AnEffectIsAsBrightAsWhoHasItAndNotForEver()
    {
        using var _ = battle.Use();
        Zuz.Base.Config.EnableDimEffect = true;
        var player = battle.Player;
        var effect = battle.Stage.World.Create<Emitter>("Sleep");
        var plane = player.dimPlaneRenderer!;
        plane.SetBattlePlayer(player);
        plane.AddDimObject(new() { roleId = 2, rootObj = effect.Object, dimSortingLayerName = DimPlaneRenderer.LitLayer, dimPlaneRenderer = plane });
        // Hero 1 is lit first, which makes it dark for the effect of hero 2; then hero 2 is lit
        // himself. Thirty frames let each change run its course.
        foreach (var id in new uint[] { 1, 2 })
        {
            new EpisodeDim { player = player, dimRenderer = plane, operation = EpisodeDim.Operation.Light, targetIdList = [id] }.Play(false);
            battle.Stage.Frames(30);
        }

        Assert.Equal(DimPlaneRenderer.LitLayer, player.World.Drawing.SortingLayers[effect.SortingLayer]);

        plane.RemoveDimObject(effect.Object);

        // Once it is taken off the plane, the effect is back on layer 0, where it began, and no
        // longer on the lit one.
        Assert.Equal(0, effect.SortingLayer);
    }

    [Fact]
    public void ParticlesAreCutToAWindowAndWholeAgainAfterwards()
    {
        using var _ = battle.Use();
        var cut = battle.Stage.World.Create<Emitter>("Cracks");
        var other = battle.Stage.World.Create<Emitter>("Smoke");
        var window = new StencilRenderer(cut);

        window.SetStencil(4, Comparison.Equal, StencilChange.Keep);
        Assert.Equal((4, Comparison.Equal), (cut.Material!.Stencil.Reference, cut.Material.Stencil.Passes));
        // The other emitter was made the same way and must not change, so the stencil may not be
        // written into a material that both use.
        Assert.Equal(Comparison.Always, other.OwnMaterial()!.Stencil.Passes);
        window.Clear();
        Assert.Equal(Comparison.Always, cut.Material.Stencil.Passes);
    }

    /// <summary>
    /// The last two numbers are distance and angle. From (0, 4) to (3, 0) the way is (3, -4):
    /// length 5 and a turn of -53.13 degrees.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 3, 0, 3, 0)]
    [InlineData(1, 1, 1, 5, 4, 90)]
    [InlineData(0, 4, 3, 0, 5, -53.13f)]
    public void WhatFliesReachesFromTheOneToTheOther(float fromX, float fromY, float toX, float toY, float length, float turn)
    {
        using var _ = battle.Use();
        var template = new SceneObject("Arrow", typeof(ParticleConfig));
        var config = template.Get<ParticleConfig>()!;
        var flying = new SceneObject("Flying");
        flying.Transform.SetParent(template.Transform);
        config.flyingEffect = flying;
        // The tip of the effect lies 2 from its start, so a length of 5 needs a scale of 2.5.
        config.destPoint = new(2, 0, 0);
        config.stretch = ParticleConfig.StretchMode.Stretch_X;
        config = battle.Stage.World.Instantiate(template).Get<ParticleConfig>()!;

        config.StretchFlyingEffect(new Vector3(fromX, fromY, 0), new Vector3(toX, toY, 0));

        var place = config.flyingEffect!.Transform;
        Assert.Equal(length / 2, place.LocalScale.X, 0.001f);
        // Scale and turn could be right at a wrong place; this checks that the tip itself lands on
        // the target.
        Assert.Equal(new(toX, toY, 0), place.ToWorld(new(2, 0, 0)), (a, b) => Vector3.Distance(a, b) < 0.001f);
        Assert.Equal(turn, Maths.AngleBetween(0, place.LocalEuler.Z), 0.01f);
    }

    [Fact]
    public void SkillsAtTheSameTimeShareTheirPlayers()
    {
        using var _ = battle.Use();
        var group = new EpisodeDirectorGroup(battle.Player.GetRole(1, false)!.node!.Object);
        var skills = Enumerable.Range(0, 3).Select(_ => new EpisodeAction { skill = new() { OwnLength = 0.2f } }).ToArray();

        foreach (var skill in skills) group.Play(skill, SkillType.Unknown, static (_, _) => { });
        // The first skill takes the player of the hero's own object; each further one at the same
        // time gets another with a number behind the name.
        Assert.Equal(["Hero 1", "Hero 1_1", "Hero 1_2"], group.playingGroup.Keys.Select(player => player.owner!.Name).Order());
        battle.Seconds(0.3f);
        // The skills last 0.2 seconds and are over after 0.3. The group is then asked to tidy up
        // by hand, which moves its three players to the idle ones.
        group.LateUpdate();
        Assert.Equal((true, 3, false), (group.IsSkillDirty(), group.idleGroup.Count, group.IsPlayingEpisode()));

        group.Play(skills[0], SkillType.Unknown, static (_, _) => { });
        group.Clear();
        // A frame passes before looking, so that what Clear takes away can be gone. The hero's own
        // object must remain.
        battle.Stage.Frames();
        Assert.NotNull(battle.Player.hub!.Transform.Find("Hero 1"));
        Assert.Null(battle.Player.hub.Transform.Find("Hero 1_1"));
    }

    [Fact]
    public void LightmapsStayAsLongAsAnybodyNeedsThem()
    {
        using var _ = battle.Use();
        var scene = battle.Stage.World.System<SceneLightmaps>();
        var shared = new Texture(1, 1, new byte[4]);
        scene.lightmaps = [new() { lightmapColor = shared }, new()];
        PrefabLightmapInfo Bring()
        {
            var made = new SceneObject("House", typeof(MeshRenderer), typeof(PrefabLightmapInfo));
            var info = made.Get<PrefabLightmapInfo>()!;
            // One map is shared with the scene, the other is new for each house.
            info.lightmapBakingSet = [new() { lightmapColor = shared }, new() { lightmapColor = new Texture(1, 1, new byte[4]) }];
            info.rendererSet = [new() { renderer = made.Get<MeshRenderer>(), lightmapIndex = 1 }];
            return battle.Stage.World.Instantiate(made).Get<PrefabLightmapInfo>()!;
        }

        var first = Bring();
        var second = Bring();
        // The shared map is found at 0 and the new one is put behind the two of the scene, at 2.
        // The second house adds one more: 2 + 1 + 1 = 4.
        Assert.Equal(([0, 2], 4), (first.lightmapBakingSet.Select(map => map.runtimeLightmapIdx).ToArray(), scene.lightmaps.Length),
            (a, b) => a.Item1.SequenceEqual(b.Item1) && a.Item2 == b.Item2);
        first.Enabled = false;
        // The map at 2 belonged to the first house, but the second still uses the one behind it.
        // Shortening the array now would break that index.
        Assert.Equal(4, scene.lightmaps.Length);
        second.Enabled = false;
        // With both houses gone, the scene is back to its own two maps.
        Assert.Equal(2, scene.lightmaps.Length);
    }

    [Fact]
    public void ALampThrowsShadowsOntoTheGround()
    {
        using var _ = battle.Use();
        var shadow = battle.Stage.World.Create<PlanarShadow>("Lamp");
        shadow.projectPlane = battle.Stage.World.Create("Ground");
        shadow.lightPos = new(0, 10, 0);

        // Vector4.Transform multiplies a row by the matrix, while the projection is laid out for
        // columns, hence the transpose.
        var seen = Vector4.Transform(new Vector4(1, 1, 0, 1), Matrix4x4.Transpose(shadow.CalculatePointLightProjectionMT()));

        // From the lamp at height 10 through (1, 1) the ray moves 1 sideways for 9 down, so it
        // meets the ground after 10 down at 10 / 9. Dividing by W completes the projection.
        Assert.Equal(new Vector3(10 / 9f, 0, 0), seen.AsVector3() / seen.W, (a, b) => Vector3.Distance(a, b) < 0.0001f);
    }
}
