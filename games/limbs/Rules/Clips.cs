/*
 * Holds the clips and tracks that let a film steer the fight, and the behaviours that do the work
 * while it plays. A clip carries the settings, resolves its references against the graph and makes
 * a behaviour from them. Behaviours that signal do so in OnPlay through the root's event manager;
 * those that work on steadily, on the film's speed, the limbs or the camera, do it in OnProcess.
 * Once the hero has failed, the events, the slowing and the camera mixing stop.
 */
namespace LimbFight;

// What a film can do beside moving its actors.

/// <summary>Acts on a fighter.</summary>
public sealed class CharacterTrack : TimelineTrack
{
    /// <summary>
    /// IKRecoverBehaviour relies on this: it finds its limbs only through a bound Character.
    /// </summary>
    public override Type? BoundKind => typeof(Character);
}

/// <summary>Time creeps on ever slower until somebody has been hit.</summary>
public sealed class WaitForInputClip : PlayableAsset
{
    /// <summary>Of the film, at its beginning.</summary>
    public float speed = 0.001f;

    /// <summary>Who is to be hit.</summary>
    public ExposedReference target;

    /// <summary>
    /// The clip's own speed replaces the behaviour's default, so 0.001 holds here unless the clip
    /// is given another.
    /// </summary>
    public override Playable CreatePlayable(PlayableGraph graph, SceneObject owner) =>
        graph.Create(new WaitForInputBehaviour { speed = speed, target = target.Resolve<Character>(graph) });
}

/// <summary>Lets the hero's limbs glide back.</summary>
public sealed class IKRecoverClip : PlayableAsset
{
    public override Playable CreatePlayable(PlayableGraph graph, SceneObject owner) => graph.Create(new IKRecoverBehaviour());
}

/// <summary>Whoever still stands there has won.</summary>
public sealed class CheckCompletedClip : PlayableAsset
{
    public override Playable CreatePlayable(PlayableGraph graph, SceneObject owner) => graph.Create(new CheckCompletedBehaviour());
}

public sealed class DispatchEventClip : PlayableAsset
{
    public EventName evtName;

    public override Playable CreatePlayable(PlayableGraph graph, SceneObject owner) => graph.Create(new DispatchEventBehaviour { evtName = evtName });
}

/// <summary>Moves a camera; clips that overlap are mixed.</summary>
public sealed class CameraTrack : TimelineTrack
{
    public override Type? BoundKind => typeof(Camera);

    /// <summary>
    /// Makes one mixer with an input for each clip. The mixer reads each input as a
    /// CameraBehaviour, so a new kind of clip on this track has to derive its behaviour from that.
    /// </summary>
    public override Playable CreateTrackMixer(PlayableGraph graph, SceneObject owner, int inputCount) => graph.Create(new CameraMixerBehaviour(), inputCount);
}

public sealed class CameraFollowClip : PlayableAsset
{
    public ExposedReference target;
    public Vector3 positionOffset, lookAtOffset;

    public override Playable CreatePlayable(PlayableGraph graph, SceneObject owner) => graph.Create(new CameraFollowBehaviour
    {
        target = target.Resolve<Transform>(graph), positionOffset = positionOffset, lookAtOffset = lookAtOffset,
    });
}

[Stored]
public sealed class WaitForInputBehaviour : PlayableBehaviour
{
    public Character? target;
    public float speed = 0.02f;

    /// <summary>
    /// Asks for a finger once, as the clip begins: PlayerController answers the event by asking for
    /// the input view. A target already dead raises no event, so nobody is asked to hit him again.
    /// </summary>
    public override void OnPlay(Playable playable, FrameInfo frame)
    {
        if (LimbFightRoot.myself is not { failed: false } root) return;
        if (target == null) Log.Error("Character is null on WaitForInputBehaviour.");
        else if (!target.dead) root.eventManager.DispatchEvent(EventName.WaitForInput, target);
    }

    public override void OnProcess(Playable playable, FrameInfo frame, EngineObject? bound)
    {
        if (playable.Time <= 0 || LimbFightRoot.myself is not { failed: false } root) return;
        // A script may have taken him away: then nobody is left to be hit.
        if (root.waitForInput && target == null) root.eventManager.DispatchEvent(EventName.HideUIInput);
        // While input is awaited, the film's speed falls with the share of the clip that is over:
        // at 0.001 and a quarter gone it is 0.00075, at the end 0. As the clip is slowed by its
        // own progress, that end comes ever later. When the wait is over the film runs at 1 again.
        playable.Graph.Speed = root.waitForInput ? SpeedAt(playable.Time / playable.Duration) : 1;
    }

    /// <param name="share">How much of the clip is over.</param>
    public float SpeedAt(float share) => speed * (1 - Math.Clamp(share, 0, 1));
}

[Stored]
public sealed class IKRecoverBehaviour : PlayableBehaviour
{
    private readonly Curve curve = Curve.Flat((0, 0), (1, 1));
    private IKController? mIKCtrl;

    public override void OnProcess(Playable playable, FrameInfo frame, EngineObject? bound)
    {
        if (playable.Time <= 0) return;
        // Looked up once and then kept, so a fighter bound later to the same behaviour would not
        // be noticed.
        if (mIKCtrl == null && bound is Character fighter) mIKCtrl = fighter.ikCtrl;
        // Hands on how far the return has come, from 0 at the clip's beginning to 1 at its end,
        // not a step since the last frame.
        if (mIKCtrl != null) mIKCtrl.Recover(curve.At(playable.Time / playable.Duration));
    }
}

[Stored]
public sealed class CheckCompletedBehaviour : PlayableBehaviour
{
    public override void OnPlay(Playable playable, FrameInfo frame)
    {
        // Nobody's pose or health is looked at: reaching this clip without having failed is what
        // counts as winning.
        if (LimbFightRoot.myself is { failed: false } root) root.eventManager.DispatchEvent(EventName.Completed);
    }
}

[Stored]
public sealed class DispatchEventBehaviour : PlayableBehaviour
{
    public EventName evtName;

    public override void OnPlay(Playable playable, FrameInfo frame)
    {
        // A lost fight raises nothing, so an event such as the return to the main menu doesn't
        // come after a defeat.
        if (LimbFightRoot.myself is { failed: false } root) root.eventManager.DispatchEvent(evtName);
    }
}

/// <summary>
/// What the mixer reads from each input, so that it needs no knowledge of how a clip finds its
/// place.
/// </summary>
[Stored]
public abstract class CameraBehaviour : PlayableBehaviour
{
    public Vector3 position, lookAt;
}

[Stored]
public sealed class CameraFollowBehaviour : CameraBehaviour
{
    public Transform? target;
    public Vector3 positionOffset, lookAtOffset;

    public override void OnProcess(Playable playable, FrameInfo frame, EngineObject? bound)
    {
        // If the target is gone, the last place and aim stay, and the camera doesn't jump to the
        // origin.
        if (target != null)
        {
            position = target.Position + positionOffset;
            lookAt = target.Position + lookAtOffset;
        }
    }
}

[Stored]
public sealed class CameraMixerBehaviour : PlayableBehaviour
{
    public override void OnProcess(Playable playable, FrameInfo frame, EngineObject? bound)
    {
        // After a loss the camera is left to others, though the film's clips may still be running.
        if (bound is not Camera camera || LimbFightRoot.myself is { failed: true }) return;
        var place = default(Vector3);
        var aim = default(Vector3);
        var sum = 0f;
        for (var i = 0; i < playable.Inputs.Length; i++)
        {
            var weight = playable.WeightOf(i);
            var input = playable.Inputs[i].Get<CameraBehaviour>();
            // Each clip adds its place by its weight: with x at 0 and 4 and weights of 0.25 and
            // 0.75 the camera stands at 3. The sum isn't divided afterwards, so the weights
            // themselves settle the result.
            place += weight * input.position;
            aim += weight * input.lookAt;
            sum += weight;
        }

        // Between two clips it stays where it is.
        if (sum > 0) camera.Transform.SetPose(place, Rotation.Towards(aim - place));
    }
}
