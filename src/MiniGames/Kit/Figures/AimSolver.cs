namespace Kit;

/// <summary>
/// Turns the parts of somebody, each a little, until what he holds points at a place. It begins anew from what his motions show.
/// </summary>
public sealed class AimSolver : Component
{
    private const int Rounds = 4;

    /// <summary>From the trunk outwards.</summary>
    public Transform[] Bones = [];

    /// <summary>How much of the turn that is left each of them takes, 0 to 1.</summary>
    public float[] Shares = [];

    /// <summary>What is aimed, along its z.</summary>
    public Transform Muzzle = null!;

    public Vector3 Target;

    /// <summary>0 leaves him to his motions.</summary>
    public float Weight = 1;

    private Quaternion[] rests = [], shown = [];

    protected override void OnEnable() => (rests, shown) = ([.. Bones.Select(bone => bone.LocalRotation)], [.. Bones.Select(bone => bone.LocalRotation)]);

    protected override void OnDisable()
    {
        for (var i = 0; i < rests.Length; i++)
            if (Bones[i].LocalRotation == shown[i]) Bones[i].LocalRotation = rests[i];
    }

    protected override void OnLateUpdate()
    {
        for (var i = 0; i < Bones.Length; i++)
        {
            if (Bones[i].LocalRotation != shown[i]) rests[i] = Bones[i].LocalRotation;
            Bones[i].LocalRotation = rests[i];
        }

        for (var round = 0; round < Rounds; round++)
        {
            for (var i = 0; i < Bones.Length; i++)
            {
                var turn = Rotation.Between(Muzzle.Forward, Target - Muzzle.Position);
                Bones[i].Rotation = Quaternion.Normalize(Quaternion.Slerp(Quaternion.Identity, turn, Shares[i] * Weight) * Bones[i].Rotation);
            }
        }

        for (var i = 0; i < Bones.Length; i++) shown[i] = Bones[i].LocalRotation;
    }
}
