using Kesh.MiniGameBase;

namespace Kesh.VurIvorador;

/// <summary>What scripts look for on the pieces of a game.</summary>
public static class GameHelp
{
    public static CapsuleCollider2D[] GetChildrenCapsuleCollider2D(SceneObject go) => go.GetAllBelow<CapsuleCollider2D>();

    public static Body2D[] GetChildrenRigidbody2D(SceneObject go) => go.GetAllBelow<Body2D>();

    public static LuaContainer? GetLuaContainer(SceneObject go) => go.GetAbove<LuaContainer>();
}
