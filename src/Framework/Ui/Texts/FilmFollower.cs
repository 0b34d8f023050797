namespace Zuz.UI;

/// <summary>Begins whenever its film does.</summary>
public abstract class FilmFollower : Component
{
    public FilmPlayer? player;

    private FilmPlayer? heard;
    private bool hasBegun;

    public abstract void Player_started(FilmPlayer source);

    public virtual void Player_errorReceived(FilmPlayer source, string message) { }

    protected override void OnCreate() => Listen();

    /// <summary>
    /// Scripts name the film when this lives already, and may have started it since; of a page that is copied meanwhile it has, too.
    /// </summary>
    protected override void OnStart()
    {
        if (heard == null) Listen();
        if (heard != null && heard.IsPlaying && !hasBegun) Begin(heard);
    }

    protected override void OnDestroy()
    {
        if (heard == null) return;
        heard.Started -= Begin;
        heard.Failed -= Player_errorReceived;
    }

    private void Listen()
    {
        heard = player;
        if (heard == null) return;
        heard.Started += Begin;
        heard.Failed += Player_errorReceived;
    }

    private void Begin(FilmPlayer film)
    {
        hasBegun = true;
        Player_started(film);
    }
}
