using Zuz.Battle;

namespace Tests.Battle;

/// <summary>A battle without art: heroes are places with a timeline player, skills are written by the test.</summary>
internal sealed class SmallBattle : IDisposable
{
    private readonly Stage stage = new();
    private readonly BattleWeaponManager places;

    public SmallBattle()
    {
        using var _ = Use();
        // Others may have left them on.
        Zuz.Base.Config.EnableDimEffect = Zuz.Base.Config.EnableMoveAttackBehaviour = Zuz.Base.Config.EnableCrazingBehaviour = false;
        var root = new SceneObject("Battle", typeof(BattlePlayer), typeof(TimelinePlayer), typeof(BattleAssistant));
        root.Get<TimelinePlayer>()!.PlaysOnCreate = false;
        var plane = new SceneObject("DimPlane", typeof(SpriteRenderer), typeof(DimPlaneConfig), typeof(DimPlaneRenderer));
        plane.Transform.SetParent(root.Transform);
        Player = stage.World.Instantiate(root).Get<BattlePlayer>()!;
        Player.hub = stage.World.Create<BattleComponentHub>("Stage", Player.Transform);
        Player.hub.player = Player;
        places = Player.hub.weaponManager = stage.World.Create<BattleWeaponManager>("Places", Player.hub.Transform);
        BattleEvent.OnBattleEvent += Seen.Add;
        BattleEvent.OnBattleHpChange += Count;
    }

    /// <summary>Scripts that listened to battles, or kept taps from them, have ended with their client.</summary>
    public static void ForgetListeners()
    {
        foreach (var list in typeof(BattleEvent).GetFields()) list.SetValue(null, null);
        Zuz.Script.MainLoop.OnApplicationPauseHandler = null;
        BattleInput.s_EnableInput = true;
    }

    public BattlePlayer Player { get; }

    /// <summary>Events of the battle, and every blow as "2:-10".</summary>
    public List<string> Seen { get; } = [];

    public Stage Stage => stage;

    /// <summary>As long as a test calls the battle itself.</summary>
    public World.Scope Use() => stage.World.Use();

    public void Dispose()
    {
        BattleEvent.OnBattleEvent = null;
        BattleEvent.OnBattleHpChange -= Count;
        using var _ = Use();
        stage.Dispose();
    }

    public SmallBattle Heroes(params uint[] ids)
    {
        using var _ = Use();
        foreach (var id in ids)
        {
            var place = stage.World.Create($"Hero {id}", Player.hub!.Transform, typeof(TimelinePlayer), typeof(SoundSource), typeof(BattleActorNode));
            place.Get<TimelinePlayer>()!.PlaysOnCreate = false;
            places.rightWeapon = place.Get<BattleActorNode>();
            Player.RegisterActor(id, (int)id - 1, "");
            Player.GetRole(id, false)!.Load();
        }

        return this;
    }

    /// <summary>Whoever uses it hits hero 2 for as many as the number of the blow.</summary>
    public EpisodeAction Skill(uint by, float length, float? next, params float[] hits)
    {
        Player.BeginSkill(by, [2], "", 0);
        var skill = (EpisodeAction)Player.currentAction!;
        var timeline = new Timeline { OwnLength = length };
        for (var i = 0; i < hits.Length; i++)
        {
            Add("OnHit", $"{i}", hits[i], i);
            Player.AppendCountDamage(2, by, -1 - i, i);
        }

        if (next is { } time) Add(BattlePlayer.NextEvent, "", time, 0);
        skill.skill = timeline;
        Player.EndSkill();
        return skill;

        void Add(string name, string param, float time, int segment)
        {
            var track = new EventTrack { segment = segment };
            track.Add(new EventClip { template = { eventName = name, param = param } }, time, 0.05f);
            timeline.Tracks.Add(track);
        }
    }

    public void Seconds(float seconds) => stage.Frames((int)MathF.Round(seconds * 60));

    private void Count(int by, uint from, uint caster) => Seen.Add($"{from}:{by}");
}
