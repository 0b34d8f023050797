using Zuz.Base;

namespace Zuz.Battle;

/// <summary>What the bubble tells that introduces a hero.</summary>
public class BattleBubbleData
{
    public bool valid;
    public string heroName = "";
    public int starLv;
    public string info1 = "";
    public string info2 = "";
    public string words = "";
    public int campID;
}

/// <summary>An actor of a battle: a hero on one of the twelve places, or a weapon at the edge.</summary>
public class Role : LoadingTask
{
    [Flags]
    public enum State
    {
        Unknown = 0,
        Dead = 1,

        /// <summary>Shows what a blow does to it.</summary>
        OnHit = 2,
    }

    private const CardResetting All = CardResetting.AnimationSpeed | CardResetting.CardColor | CardResetting.CardDisslove
        | CardResetting.Grayness | CardResetting.SortingLayer;

    /// <summary>For the scripts, like <see cref="loadProto"/>: where a figure for everybody lies.</summary>
    public static string roleRes = "animations/characters/";

    public static SceneObject? roleProto;
    public static bool loadProto = true;

    public uint id;

    /// <summary>The bundle of its card; nothing for a weapon.</summary>
    public string? res;

    public int position;
    public SceneObject? roleGO;
    public BattlePlayer? player;

    /// <summary>Where it stands, as long as it is loaded.</summary>
    public BattleActorNode? node;

    public BattleHudData hudData = new();
    public BattleBubbleData bubbleData = new();
    public State roleState;
    public TimelinePlayer? director;
    public SoundSource? audio;

    /// <summary>It is shown as <see cref="roleProto"/>.</summary>
    public bool isDefaultRes;

    private readonly AssetTicket ticket = new();

    public Role(BattlePlayer? player)
    {
        this.player = player;
        if (player != null) player.EnableInterruptSkillBySelf = false;
    }

    public LoadingState loadingState => ticket.State;

    /// <summary>Its bars, if it has any.</summary>
    public BattleHud? Hud => node == null || node.Hud == null ? null : node.Hud;

    /// <summary>For patches.</summary>
    public static void Init() { }

    public void Init(uint id, string res, int pos)
    {
        this.id = id;
        this.res = res;
        position = pos;
        roleState = State.Unknown;
        bubbleData.valid = false;
    }

    public void Init(uint id) => this.id = id;

    public void SetHud(uint id, int hp, int mp, int maxhp, int maxmp, int level, string faction, bool isLargeHp, int hpLayer, bool isBoss)
    {
        hudData.id = id;
        hudData.hp = hp;
        hudData.mp = mp;
        hudData.level = level;
        hudData.faction = faction;
        hudData.hp_max = Math.Max(1, maxhp);
        hudData.mp_max = Math.Max(1, maxmp);
        hudData.isLargeHp = isLargeHp;
        hudData.layerCount = hpLayer;
        hudData.bossHpData.isBoss = isBoss;
        hudData.sp_max = (float)hudData.hp_max;
    }

    public void SetBossData(double hpStart, double hpEnd) => hudData.bossHpData.AddData(new(hpStart, hpEnd));

    public void SetBubbleData(string heroName, int starLv, string info1, string info2, int campID, string words)
    {
        bubbleData.heroName = heroName;
        bubbleData.starLv = starLv;
        bubbleData.info1 = info1;
        bubbleData.info2 = info2;
        bubbleData.campID = campID;
        bubbleData.words = words;
        bubbleData.valid = true;
    }

    public void Clear()
    {
        Unload();
        // Whoever leaves before his card has come must not leave it to the next one.
        (res, position, bubbleData.valid, roleState) = (null, 0, false, State.Unknown);
        hudData.bossHpData.isBoss = false;
        hudData.bossHpData.data.Clear();
    }

    public void Load()
    {
        if (loadingState == LoadingState.Loaded) return;
        isDefaultRes = false;
        if (string.IsNullOrEmpty(res))
        {
            InternalLoad();
            ticket.Skip();
        }
        else
        {
            ticket.Figure(res, InternalLoad);
        }
    }

    public void Unload()
    {
        if (loadingState == LoadingState.Loaded) InternalUnload();
        ticket.Cancel();
    }

    public bool IsLoaded() => loadingState == LoadingState.Loaded;

    public void CollectLoadingTask(List<LoadingTask> taskList) => taskList.Add(this);

    public string? GetResourceName() => res;

    /// <summary>Gives the card its place on the stage.</summary>
    public void InternalLoad(SceneObject? instance)
    {
        roleGO = instance;
        node = player!.hub == null || player.hub.actorManager == null ? null : player.hub.actorManager.GetBattleActionNode(position);
        if (node == null)
        {
            Log.Error($"The stage has no place {position} for actor {id}.");
            return;
        }

        if (instance != null)
        {
            instance.SetActive(true);
            node.AttachActor(instance);
            node.AutoAssignRenderOrder();
        }

        Settle(node);
        if (node.Hud != null) node.Hud.SetData(hudData);
        player.RoleLoaded(this);
    }

    public void InternalLoad()
    {
        node = player!.hub == null || player.hub.weaponManager == null ? null : player.hub.weaponManager.GetBattleWeaponNode(id);
        if (node == null) Log.Error($"The stage has no place for weapon {id}.");
        else Settle(node);
    }

    public void InternalUnload()
    {
        // As long as the card is there: a skill that made it invisible gives it its looks back at its end.
        if (director != null) director.Timeline = null;
        if (node != null && node.Hud != null) node.Hud.SetData(null);
        if (roleGO != null && node != null)
        {
            ResetLooks(node);
            node.ResetRenderOrder();
            node.DettachActor();
        }

        if (isDefaultRes && roleGO != null) PrefabObjectPool.Release(roleGO, false);
        if (node != null) node.role = null;
        roleGO = null;
        director = null;
        res = null;
        audio = null;
        node = null;
        position = 0;
        isDefaultRes = false;
    }

    /// <summary>Shows a figure that fits everybody until, or in place of, its own.</summary>
    public void LoadDefault()
    {
        if (roleProto == null || isDefaultRes) return;
        ticket.Skip();
        var instance = PrefabObjectPool.Get(roleProto);
        isDefaultRes = true;
        InternalLoad(instance);
    }

    public void Reset()
    {
        if (node != null)
        {
            // Its place has hidden whoever has died.
            if (IsDead()) node.NotifyRevive();
            ResetLooks(node);
        }

        roleState = State.Unknown;
    }

    public bool IsDead() => IsState(State.Dead);

    public void NotifyDead()
    {
        roleState |= State.Dead;
        if (player != null && player.hub != null) player.hub.NotifyDead(this);
    }

    public void NotifyRevive()
    {
        roleState = State.Unknown;
        if (player != null && player.hub != null) player.hub.NotifyRevive(this);
    }

    public void SetState(State state)
    {
        if (state == State.Dead) NotifyDead();
        else roleState |= state;
    }

    public void RemoveState(State state) => roleState &= ~state;

    public bool IsState(State state) => (roleState & state) != 0;

    /// <summary>For patches: after each frame.</summary>
    public void LateUpdate() { }

    /// <param name="bind">Says whom the tracks act on.</param>
    public void PlayDirector(EpisodeAction episodeAction, SkillType skillType, Action<TimelinePlayer, Timeline> bind)
    {
        RemoveState(State.OnHit);
        if (director == null || episodeAction.skill == null) return;
        var player = director;
        var skill = episodeAction.skill;
        var before = episodeAction.playState;
        // The last blows of the skill before arrive with its end, and one of them may start something here.
        player.Stop();
        player.Timeline = skill;
        player.ForgetBindings();
        bind(player, skill);
        // Scripts hear of it, and may end the fight.
        if (episodeAction.playState == before) player.Play();
    }

    public bool IsPlayingSkill() => director != null && director.IsPlaying;

    public void StopDirector(Episode episode) => StopAllDirector();

    public void StopAllDirector()
    {
        if (IsPlayingSkill()) director!.Stop();
    }

    public void SetSkillType(Episode episode, SkillType skillType) => SetState(State.OnHit);

    public void SetDirector(TimelinePlayer director, SceneObject node) => this.director = director;

    public Transform? GetRoleTransform() => director == null ? null : director.Transform;

    /// <summary>Skills may leave a card in another colour, or grey, until the battle is over or begins anew.</summary>
    private static void ResetLooks(BattleActorNode place)
    {
        if (place.card != null) place.card.MarkResetting(All);
        place.Reset();
    }

    private void Settle(BattleActorNode place)
    {
        place.role = this;
        director = place.Get<TimelinePlayer>();
        audio = place.Get<SoundSource>();
    }
}
