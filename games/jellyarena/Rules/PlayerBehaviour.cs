namespace JellyArena;

/// <summary>The thumb says where it crawls.</summary>
public sealed class PlayerBehaviour : RoleBehaviour
{
    /// <summary>1 long; nothing to let it slide.</summary>
    [field: NotStored] public Vector2 Way { get; set; }

    protected override Vector2? Wish() => CanBattle && Way != Vector2.Zero ? Way * FullSpeed : null;
}

/// <summary>The whole screen.</summary>
public sealed class JellyStick : Stick
{
    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (WorldManager.Instance is not { CurGameState: EGameState.Battle, mPlayer: { } player }) return;
        player.Way = Direction;
        if (Value != Vector2.Zero) GameSigns.HideHint(World);
    }
}
