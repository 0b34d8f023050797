/*
 * Keeps the joints of a space tied to the solver and takes them apart again. A joint that is added
 * only waits in the list; PrepareJoints ties it once its bodies are ready, and ties it anew after
 * a change. ReadJoints fetches the loads of the step and collects what has broken, and TellBroken
 * then tells the handlers and destroys those joints. Tying and untying must mirror each other,
 * because both keep the joint counts of the bodies and the table of pairs that pass through each
 * other.
 */
namespace Engine;

public abstract partial class PhysicsSpace
{
    private readonly List<Joint> joints = [];
    private readonly List<Joint> broken = [];
    /// <summary>
    /// How many links keep a pair from touching, with the lower number first. With two such joints
    /// the count is 2, and the pair stays apart from collisions until both are untied.
    /// </summary>
    private readonly Dictionary<(Rigid, Rigid), int> joined = [];

    private protected List<Joint> Joints => joints;

    internal void Add(Joint joint) => joints.Add(joint);

    internal void Remove(Joint joint)
    {
        Untie(joint);
        joints.Remove(joint);
    }

    private protected abstract JointLink Tie(Joint joint, Rigid own, Rigid? other);

    /// <summary>Lets the library find out anew whether two bodies touch, because a joint has changed that.</summary>
    private protected abstract void Reconsider(Rigid a, Rigid b);

    /// <summary>Joined bodies pass through each other, unless a joint lets them touch.</summary>
    private protected bool AreJoined(Rigid a, Rigid b) =>
        a.JointCount > 0 && b.JointCount > 0 && joined.ContainsKey(a.Number < b.Number ? (a, b) : (b, a));

    private void PrepareJoints(float step)
    {
        foreach (var joint in joints)
        {
            try
            {
                // A joint untied here is tied again by the next line, within the same step.
                if (joint.IsChanged || joint.Link?.Follow() == false) Untie(joint);
                // What cannot be tied yet stays in the list and is tried again the next time.
                if (joint.Link is null && !TryTie(joint)) continue;
                joint.Link!.Prepare(step);
            }
            catch (Exception error)
            {
                GiveUp(joint, error);
            }
        }

        DropFailed();
    }

    private bool TryTie(Joint joint)
    {
        // Another body that is set but has no rigid yet must not be taken for none, which would
        // pin the joint to the world.
        if (joint.Body is not { Rigid: { } own } || (joint.Other is not null && joint.Other.Rigid is null)) return false;
        var other = joint.Other is null ? null : joint.Other.Rigid;
        // A body cannot be tied to itself or to one in another space.
        if (own == other || (other is not null && other.Space != this)) return false;
        joint.IsChanged = false;
        joint.Link = Tie(joint, own, other);
        Count(own, 1);
        if (other is null) return true;
        Count(other, 1);
        if (joint.LetsThemTouch) return true;
        var pair = own.Number < other.Number ? (own, other) : (other, own);
        joined[pair] = joined.GetValueOrDefault(pair) + 1;
        Reconsider(own, other);
        return true;
    }

    /// <summary>
    /// Goes by what the link recorded when it was tied, not by the joint, whose other body or touch
    /// setting may have changed since; otherwise the counts would be taken from the wrong pair.
    /// Does nothing when the joint is not tied.
    /// </summary>
    private void Untie(Joint joint)
    {
        if (joint.Link is not { } link) return;
        joint.Link = null;
        var own = link.Own;
        var other = link.Other;
        Count(own, -1);
        if (other is not null)
        {
            Count(other, -1);
            var pair = own.Number < other.Number ? (own, other) : (other, own);
            // Only the last link that held the pair apart lets it touch again.
            if (!link.LetsThemTouch && --joined[pair] == 0)
            {
                joined.Remove(pair);
                Reconsider(own, other);
            }
        }

        link.Dispose();
    }

    private static void Count(Rigid rigid, int change)
    {
        rigid.JointCount += change;
        // A sleeping body would not notice that a joint has come or gone.
        rigid.Wake();
        rigid.Body!.IsChanged = true;
    }

    /// <summary>
    /// What joints have torn at beyond all numbers is back where it was before the step, at rest, and tied anew: it would take along whatever
    /// it touches, up to the ground.
    /// </summary>
    private protected void Retrieve()
    {
        if (bodies.TrueForAll(static body => body.IsNumber)) return;
        foreach (var rigid in rigids)
        {
            if (rigid.IsNumber) continue;
            // Untying leaves the list as it is, so the joint is tied again when joints are next
            // prepared.
            foreach (var joint in joints)
                if (joint.Link is { } link && (link.Own == rigid || link.Other == rigid)) Untie(joint);
            rigid.Retrieve();
        }

        RetrieveGround();
    }

    /// <summary>The same for what joints without a second body are pinned to.</summary>
    private protected abstract void RetrieveGround();

    private void ReadJoints(float step)
    {
        foreach (var joint in joints)
        {
            if (joint.Link is not { } link) continue;
            (joint.Force, joint.Torque) = link.Load(step);
            // Only more than the limit breaks it, so the default of infinity holds anything. It is
            // merely noted here, because destroying it would change the list being walked.
            if (joint.Force.Length() > joint.BreakForce || joint.Torque.Length() > joint.BreakTorque) broken.Add(joint);
        }
    }

    private void TellBroken()
    {
        foreach (var joint in broken)
        {
            // The handler of an earlier joint may have destroyed this one.
            if (joint.IsDestroyed) continue;
            joint.Object.Tell<IJointHooks>(hooks => hooks.OnJointBreak(joint));
            joint.DestroyNow();
        }

        broken.Clear();
    }
}
