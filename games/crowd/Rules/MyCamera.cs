using BriskCrowdAges.Script.GameCore.Level;

namespace BriskCrowdAges.Script.Camera;

/// <summary>Waits behind the crowd, then flies along above it; farther back while the crowd stands.</summary>
public sealed class MyCamera : Engine.Component
{
    private const float Height = 14, Behind = 5.5f, BehindStanding = 10, Down = 40;
    private static readonly Vector3 StartPlace = new(0, 6, -12);

    public float Speed = 2;

    protected override void OnLateUpdate()
    {
        var level = RunLevel.Instance;
        if (level == null || level.MainPlayer == null) return;
        var crowd = level.MainPlayer;
        var anchor = crowd.HuaGui.Transform;
        if (level.levelState == LevelState.WaitStart)
        {
            Transform.SetPose(StartPlace, Rotation.FromEuler(20, anchor.Euler.Y, 0));
            return;
        }

        var share = Math.Min(1, Speed * Clock.Delta);
        var goal = anchor.Position + anchor.Up * Height - anchor.Forward * (crowd.bCanMove ? Behind : BehindStanding);
        Transform.Position = Vector3.Lerp(Transform.Position, goal, share);
        Transform.Rotation = Rotation.Blend(Transform.Rotation, Rotation.FromEuler(Down, anchor.Euler.Y, 0), share);
    }
}
