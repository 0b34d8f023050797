namespace Engine;

/// <summary>Something on its way from another thread. Routines can yield it.</summary>
public sealed class Loading<T> : IOperation where T : class
{
    private Loading() { }

    public bool IsDone { get; private set; }

    /// <summary>Null until it is done, and when it failed.</summary>
    public T? Result { get; private set; }

    /// <param name="done">Gets the result, or null, at the start of a later frame.</param>
    public static Loading<T> Start(World world, Func<T?> work, Action<T?>? done = null)
    {
        var loading = new Loading<T>();
        world.BeginWork();
        world.BeginLoad();
        Task.Run(() =>
        {
            T? result = null;
            try
            {
                result = work();
            }
            catch (Exception error)
            {
                Log.Exception(error);
            }

            world.Post(() =>
            {
                world.EndWork();
                loading.Result = result;
                loading.IsDone = true;
                done?.Invoke(result);
            });
            world.EndLoad();
        });
        return loading;
    }
}
