/*
 * Runs each skill of an actor on a timeline player of its own, and uses the players again once
 * they are done. Play takes one from idleGroup, or makes one after the template, and enters it in
 * playingGroup; Stop and LateUpdate move it back through Retire. A skill that ends by itself is
 * noticed only in LateUpdate, so its player stays taken until that runs. Clear empties both groups
 * and destroys the players that MakePlayer made.
 */
namespace Zuz.Battle;

/// <summary>A timeline player and what carries it.</summary>
public class TimelinePlayerInfo(TimelinePlayer director, SceneObject owner)
{
    public TimelinePlayer? director = director;
    public SceneObject? owner = owner;
    public string name = owner.Name;

    public TimelinePlayer? GetTimelinePlayer() => director;

    public void SetTimelineAsset(Timeline? skill)
    {
        if (director == null) Log.Error("director is null");
        else director.Timeline = skill;
    }

    /// <param name="bindAction">Says whom the tracks act on.</param>
    public void Bind(Action<TimelinePlayer, Timeline?>? bindAction)
    {
        if (director == null || director.Timeline == null) Log.Error("Init director first");
        else if (bindAction is null) Log.Error("bindAction is null");
        else bindAction(director, director.Timeline);
    }

    public void Play()
    {
        if (director == null) return;
        director.Enabled = true;
        director.Play();
    }

    /// <summary>
    /// Takes the timeline away too, which makes IsPlaying false, and disables the player; Play
    /// enables it again.
    /// </summary>
    public void Stop()
    {
        if (director == null)
        {
            Log.Error("director is null");
            return;
        }

        director.Stop();
        director.Timeline = null;
        director.Enabled = false;
    }

    /// <summary>
    /// Leaves this object without player and owner; a second call only logs the error from Stop.
    /// </summary>
    public void Destroy()
    {
        Stop();
        if (owner != null) owner.Destroy();
        director = null;
        owner = null;
    }

    public bool IsPlaying() => director != null && director.Timeline != null && director.IsPlaying;
}

/// <summary>What plays on one of them.</summary>
public class PlayableInfo
{
    public Episode? episode;
    public SkillType skillType;
    public EpisodeState skillState;
}

/// <summary>
/// Lets one actor play several skills at the same time. The scripts make it, and call <see cref="LateUpdate"/> after each frame.
/// </summary>
public class EpisodeDirectorGroup
{
    public SceneObject? template;
    public int uuidCount;
    public bool bSkillDirty;
    public Dictionary<TimelinePlayerInfo, PlayableInfo> playingGroup = [];
    public Stack<TimelinePlayerInfo> idleGroup = new();
    public List<TimelinePlayerInfo> endupGroup = [];

    /// <summary>
    /// Without a timeline player on the owner there is no template, and Play makes bare players
    /// with no parent.
    /// </summary>
    public EpisodeDirectorGroup(SceneObject owner)
    {
        if (owner.Get<TimelinePlayer>() is var director && director != null) SetDirector(director, owner);
        else Log.Error($"{owner.Name} has no timeline player.", owner);
    }

    public void Play(EpisodeAction episodeAction, SkillType skillType, Action<TimelinePlayer, Timeline?> bindAction)
    {
        if (episodeAction.skill == null)
        {
            Log.Error("playableAsset is null");
            return;
        }

        var player = idleGroup.TryPop(out var free) ? free : MakePlayer();
        // The timeline must be set before Bind, which refuses a player without one, and the
        // bindings must stand before playing starts.
        player.SetTimelineAsset(episodeAction.skill);
        player.Bind(bindAction);
        player.Play();
        playingGroup[player] = new() { episode = episodeAction, skillType = skillType, skillState = EpisodeState.Playing };
    }

    public void Stop(Episode episode)
    {
        if (episode is not EpisodeAction) return;
        foreach (var (player, playing) in playingGroup)
        {
            // Ends the first entry for this episode and leaves; the same episode played twice
            // needs two calls.
            if (playing.episode != episode) continue;
            Retire(player);
            return;
        }
    }

    /// <summary>Takes back those that have come to their end.</summary>
    public void LateUpdate()
    {
        endupGroup.Clear();
        // Collected first and retired afterwards, because Retire takes entries out of the
        // dictionary being walked here. An entry in Prepare is kept even though its player stands
        // still.
        foreach (var (player, playing) in playingGroup)
            if (!player.IsPlaying() && playing.skillState != EpisodeState.Prepare) endupGroup.Add(player);
        // Episodes ended through Stop do not count, for they are already out of playingGroup. The
        // value holds until the next LateUpdate.
        bSkillDirty = endupGroup.Count > 0;
        foreach (var player in endupGroup) Retire(player);
        endupGroup.Clear();
    }

    /// <summary>Whether the last look found any that had ended.</summary>
    public bool IsSkillDirty() => bSkillDirty;

    public void SetSkillType(Episode episode, SkillType skillType)
    {
        if (episode is EpisodeAction && playingGroup.Values.FirstOrDefault(playing => playing.episode == episode) is { } found)
            found.skillType = skillType;
    }

    public bool IsExistSkillType(SkillType skillType) => playingGroup.Values.Any(playing => playing.skillType == skillType);

    public void Clear()
    {
        foreach (var player in playingGroup.Keys.Concat(idleGroup))
        {
            // The template's object was given from outside, so its player is only stopped. It
            // leaves idleGroup as well: until SetDirector is called again, Play uses copies of it.
            if (player.owner != null && player.owner == template) player.Stop();
            else player.Destroy();
        }

        playingGroup.Clear();
        idleGroup.Clear();
        endupGroup.Clear();
    }

    public bool IsPlayingEpisode() => playingGroup.Count > 0;

    public void SetDirector(TimelinePlayer director, SceneObject node)
    {
        template = node;
        idleGroup.Push(new(director, node));
    }

    private void Retire(TimelinePlayerInfo player)
    {
        player.Stop();
        playingGroup.Remove(player);
        idleGroup.Push(player);
    }

    private TimelinePlayerInfo MakePlayer()
    {
        // The count keeps the names apart, and Clear does not reset it: a template named Hero
        // gives Hero_1, then Hero_2.
        uuidCount++;
        var isAlive = template != null;
        var made = World.Current.Create($"{(isAlive ? template!.Name : "")}_{uuidCount}", isAlive ? template!.Transform.Parent : null,
            typeof(TimelinePlayer));
        var player = made.Get<TimelinePlayer>()!;
        if (isAlive)
        {
            player.CopySettings(template!.Get<TimelinePlayer>()!);
            var place = template.Transform;
            (made.Transform.Position, made.Transform.LocalScale, made.Transform.LocalRotation) =
                (place.Position, place.LocalScale, place.LocalRotation);
        }

        return new(player, made);
    }
}
