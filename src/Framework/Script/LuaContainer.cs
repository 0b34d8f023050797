namespace Kesh.MiniGameBase;

/// <summary>What a script's table hears of the object that it lives on.</summary>
public interface ILuaGameObject
{
    void OnEnable();
    void OnDisable();
    void Update();
    void FixedUpdate();
    void LateUpdate();
    void OnDestroy();
}

/// <summary>Lets a script's table live on a scene object.</summary>
public class LuaContainer : Component
{
    [NotStored]
    public ILuaGameObject? luaGameObject;

    public void BindLuaGameObject(ILuaGameObject? luaGameObject) => this.luaGameObject = luaGameObject;

    protected override void OnEnable() => luaGameObject?.OnEnable();

    protected override void OnUpdate() => luaGameObject?.Update();

    protected override void OnFixedUpdate() => luaGameObject?.FixedUpdate();

    protected override void OnLateUpdate() => luaGameObject?.LateUpdate();

    /// <summary>A failing script must not keep an object from being switched off.</summary>
    protected override void OnDisable()
    {
        try
        {
            luaGameObject?.OnDisable();
        }
        catch (Exception)
        {
        }
    }

    /// <summary>Nor from ending.</summary>
    protected override void OnDestroy()
    {
        try
        {
            luaGameObject?.OnDestroy();
        }
        catch (Exception)
        {
        }

        luaGameObject = null;
    }
}
