namespace ZavorUzaz;

/// <summary>The sounds of the ball train.</summary>
public sealed class SoundManager : EffectPlayer<SoundManager>
{
    /// <summary>Of a burst of added balls, every other one is heard, as long as there are fewer than this.</summary>
    public int Max_Num = 9;

    public Sound? game_lose;
    public Sound? game_win;
    public Sound? normal_jump;
    public Sound? buff_jump;
    public Sound? debuff_jump;
    public Sound? finish_white_dot;
    public Sound? finish_box;
    public Sound? ball_add;

    /// <summary>How many balls the present burst has added.</summary>
    [field: NotStored] public int Sound_Num { get; set; }

    public void PlayLose() => Play(game_lose);
    public void PlayWin() => Play(game_win);
    public void Play_normal_jump() => Play(normal_jump);
    public void Play_buff_jump() => Play(buff_jump);
    public void Play_debuff_jump() => Play(debuff_jump);
    public void Play_finish_white_dot() => Play(finish_white_dot);
    public void Play_finish_box() => Play(finish_box);

    public void Play_ball_add()
    {
        if (++Sound_Num < Max_Num && Sound_Num % 2 == 1) Play(ball_add);
    }
}
