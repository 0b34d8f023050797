/*
 * Puts copies of two actors on a battle stage so that a skill's timeline can play without a
 * battle, and picks a loading screen by area. Load clears the former pair, places a copy of each
 * template on its node, wraps both in roles and builds the action that joins them; Bind then ties
 * the timeline's outputs to that action, and Unload takes all down. LoadPrevewer stands apart: a
 * background task looks up the area while a routine waits for the answer.
 */
using System.Collections;

namespace Zuz.Battle;

/// <summary>Two actors on a stage, to look at a skill without a battle.</summary>
public class SkillEditHelper : Component
{
    private const uint Attacker = 1, Defender = 2;

    public int attackerPos;
    public SceneObject? attacker;
    public int defenderPos = BattlePlayer.FirstUpper;
    public SceneObject? defender;
    [NotStored] public BattleActorNode? attackNode, defenderNode;
    [NotStored] public TimelinePlayer? director;
    [NotStored] public BattlePlayer? battlePlayer;
    [NotStored] public Role? source, dest;
    [NotStored] public EpisodeAction? action;
    [NotStored] public BattleTracksBinding trackBinding = new();
    public SceneObject? bubble;
    public string bubbleText = "a quick brown fox jump over the lazy dog";

    public void Load()
    {
        // Makes a repeated Load replace the pair. If the stage or a place is then missing, no
        // roles remain and the move-attack setting stays off.
        Unload();
        if (World.Find<BattleActorManager>() is not { } manager || manager == null)
        {
            Log.Error("There is no stage to show a skill on.", this);
            return;
        }

        attackNode = manager.GetBattleActionNode(attackerPos);
        defenderNode = manager.GetBattleActionNode(defenderPos);
        if (attackNode == null || defenderNode == null)
        {
            Log.Error($"The stage has no places {attackerPos} and {defenderPos}.", this);
            return;
        }

        manager.InitializeAfterLoad();
        // May be null; the roles then get no director and the action no skill.
        director = Get<TimelinePlayer>();
        battlePlayer = Object.GetBelow<BattlePlayer>(true);
        source = CreateTempRole(Attacker, Place(attacker!, attackNode), attackNode, director);
        dest = CreateTempRole(Defender, Place(defender!, defenderNode), defenderNode, director);
        action = CreateTempAction(director, source);
        Base.Config.EnableMoveAttackBehaviour = true;
    }

    /// <summary>
    /// Can be called with nothing loaded, since DestroyTempRole accepts null. The move-attack
    /// setting is global and goes off whatever it was before Load.
    /// </summary>
    public void Unload()
    {
        DestroyTempRole(source);
        DestroyTempRole(dest);
        source = null;
        dest = null;
        Base.Config.EnableMoveAttackBehaviour = false;
    }

    public void Bind()
    {
        // Nothing to bind until Load has come through and the director holds a timeline.
        if (director == null || director.Timeline == null || action is null) return;
        foreach (var output in director.Timeline.Outputs) trackBinding.Bind(director, output, action);
    }

    public void Bubble()
    {
        if (bubble != null && World.Find<BattleTalkingBubbleManager>() is { } manager && manager != null)
            manager.Show(bubble, bubbleText, default);
    }

    protected override void OnCreate()
    {
        if (attacker != null && defender != null) Load();
    }

    protected override void OnDestroy() => Unload();

    private Role CreateTempRole(uint id, SceneObject go, BattleActorNode node, TimelinePlayer? director)
    {
        var role = new Role(battlePlayer) { id = id, audio = node.Get<SoundSource>(), node = node, roleGO = go };
        if (director != null) role.SetDirector(director, go);
        // Takes the place of any role that the player already has under id 1 or 2.
        if (battlePlayer != null) battlePlayer.roles[id] = role;
        return role;
    }

    /// <summary>
    /// The skill is the timeline that the director holds at Load; after another is put in, Load
    /// must run again for the action to know it.
    /// </summary>
    private static EpisodeAction CreateTempAction(TimelinePlayer? director, Role role) =>
        new() { skill = director == null ? null : director.Timeline, caster = Attacker, targets = [[Defender]], role = role };

    private static void DestroyTempRole(Role? role)
    {
        if (role is null) return;
        // Directors stop and the node lets go while the actor still exists; its card is cleared
        // last before the object is destroyed.
        role.StopAllDirector();
        if (role.node != null) role.node.DettachActor();
        role.node = null;
        if (role.roleGO == null) return;
        ClearCard(role.roleGO);
        role.roleGO.DestroyNow();
    }

    private SceneObject Place(SceneObject template, BattleActorNode node)
    {
        // Works on a copy, so that Unload destroys the copy and leaves the template. The card is
        // added before the node gets the actor.
        var made = World.Instantiate(template);
        IniatializeCard(made);
        node.AttachActor(made);
        node.AutoAssignRenderOrder();
        return made;
    }

    private static void IniatializeCard(SceneObject actor)
    {
        if (actor.Get<Card>() == null) actor.Add<Card>();
    }

    private static void ClearCard(SceneObject actor)
    {
        if (actor.Get<Card>() is var card && card != null) card.Clear();
    }
}

/// <summary>Shows one of two loading screens: the one for where the player's server stands.</summary>
public class LoadPrevewer : Component
{
    /// <summary>Seconds.</summary>
    private const double Patience = 110.2;

    private const int Unknown = -1, Elsewhere = 1;

    /// <summary>
    /// Written by the task and read by the routine on another thread, hence the Volatile calls.
    /// Below 0 there is no answer yet.
    /// </summary>
    [NotStored] public int scope = Unknown;

    protected override void OnCreate() => StartRoutine(Choose(), rests: true);

    private IEnumerator Choose()
    {
        scope = Unknown;
        // It resolves the name of a host, which may take long.
        _ = Task.Run(() =>
        {
            try
            {
                // No area at all is an answer, too.
                Volatile.Write(ref scope, Math.Max(0, Script.Utility.GetAreaScope()));
            }
            catch (Exception error)
            {
                Log.Error(error.Message);
                // A failed lookup counts as an answer too, or the routine would wait out its whole
                // patience.
                Volatile.Write(ref scope, Elsewhere);
            }
        });
        // Looks once a frame, by real time, so a paused or slowed game clock doesn't stretch the
        // wait.
        for (var start = Clock.RealTime; Volatile.Read(ref scope) < 0 && Clock.RealTime - start < Patience;) yield return null;
        // With no answer in time, -1 becomes 0 and the first screen shows; an area of 3 becomes 1.
        // Children after the second are switched off in either case.
        var chosen = Math.Clamp(scope, 0, 1);
        for (var i = 0; i < Transform.ChildCount; i++) Transform[i].Object.SetActive(i == chosen);
    }
}
