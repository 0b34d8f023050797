-- Every skill with hits to try it: who is in the second place uses it, and all stand round him. Names are pairs: English, Chinese.
-- The lists are changes as in the fights.

return {
  { 'rondel', { 'Shield First', '盾牌先到' }, {
    { { 8, -500 }, { 2, gains = 'guarded' } },
  } },
  { 'rondel', { 'Closed for Lunch', '午休关门' }, {
    { { 1, shield = 650 }, { 2, shield = 650 }, { 3, shield = 650 }, { 4, shield = 650 }, { 5, shield = 650 }, { 6, shield = 650 },
      { 2, gains = 'loud' } },
  }, great = true },
  { 'drumlin', { 'Roll and Run', '咚咚咚' }, {
    { { 8, -170 } },
    { { 8, -170 } },
    { { 8, -220 } },
  } },
  { 'drumlin', { 'All Together Now', '大家一起来' }, {
    { { 1, gains = 'brave' }, { 2, gains = 'brave' }, { 3, gains = 'brave' }, { 4, gains = 'brave' }, { 5, gains = 'brave' }, { 6, gains = 'brave' },
      { 1, energy = 25 }, { 3, energy = 25 }, { 4, energy = 25 }, { 5, energy = 25 }, { 6, energy = 25 } },
  }, great = true },
  { 'cogwyn', { 'Percussive Repair', '敲敲就好' }, {
    { { 1, 575 } },
  } },
  { 'cogwyn', { 'Spare Screws', '多出来的螺丝' }, {
    { { 5, 900, rises = true } },
  }, great = true },
  { 'velda', { 'Apple, Please', '借个苹果' }, {
    { { 11, -560 } },
  } },
  { 'velda', { 'One Line, Thanks', '麻烦排一列' }, {
    { { 8, -825 }, { 11, -825 } },
  }, great = true },
  { 'old kettle', { 'Pan!', '平底锅！' }, {
    { { 8, -460 }, { 8, gains = 'dizzy' } },
  } },
  { 'old kettle', { 'Dinner!', '开饭啦' }, {
    { { 1, 475 }, { 2, 475 }, { 3, 475 }, { 4, 475 }, { 5, 475 }, { 6, 475 }, { 1, gains = 'cosy' }, { 2, gains = 'cosy' }, { 3, gains = 'cosy' },
      { 4, gains = 'cosy' }, { 5, gains = 'cosy' }, { 6, gains = 'cosy' } },
  }, great = true },
  { 'queen amberline', { 'Little Heart', '小红心' }, {
    { { 1, 625 } },
  } },
  { 'queen amberline', { 'Royal Pardon', '女王开恩' }, {
    { { 1, 550 }, { 2, 550 }, { 3, 550 }, { 4, 550 }, { 5, 550 }, { 6, 550 } },
    { { 7, gains = 'meek' }, { 8, gains = 'meek' }, { 9, gains = 'meek' }, { 10, gains = 'meek' }, { 11, gains = 'meek' }, { 12, gains = 'meek' } },
  }, great = true },
  { 'tocktock', { 'Spring Glove', '弹簧拳' }, {
    { { 8, -540 } },
  } },
  { 'tocktock', { 'Forty Turns', '上紧四十圈' }, {
    { { 8, -260 } },
    { { 9, -260 } },
    { { 7, -260 } },
    { { 12, -260 } },
    { { 8, -400 } },
  }, great = true },
  { 'petronel', { 'Handbag Shot', '手袋一炮' }, {
    { { 8, -475 }, { 7, -140 }, { 9, -140 } },
  } },
  { 'petronel', { 'I Packed a Bigger One', '还有个更大的' }, {
    { { 8, -275 } },
    { { 7, -275 }, { 8, -275 }, { 9, -275 } },
    { { 7, -350 }, { 8, -350 }, { 9, -350 }, { 10, -350 }, { 11, -350 }, { 12, -350 } },
  }, great = true },
  { 'captain gloam', { 'Come Aboard', '请上船' }, {
    { { 11, -540 } },
  } },
  { 'captain gloam', { 'Night Boarding', '夜袭登船' }, {
    { { 7, -675 }, { 8, -675 }, { 9, -675 }, { 7, gains = 'meek' }, { 8, gains = 'meek' }, { 9, gains = 'meek' } },
  }, great = true },
  { 'coralie', { 'Poke, Poke, Poke', '戳戳戳' }, {
    { { 8, -180 } },
    { { 8, -180 } },
    { { 8, -210 } },
  } },
  { 'coralie', { 'High Tide', '涨潮了' }, {
    { { 7, -390 }, { 8, -390 }, { 9, -390 }, { 10, -390 }, { 11, -390 }, { 12, -390 }, { 7, gains = 'slow' }, { 8, gains = 'slow' },
      { 9, gains = 'slow' }, { 10, gains = 'slow' }, { 11, gains = 'slow' }, { 12, gains = 'slow' } },
  }, great = true },
  { 'tiptoe', { 'Behind You', '在你身后' }, {
    { { 11, -560 } },
  } },
  { 'tiptoe', { 'One of Us Is Real', '哪个是真的' }, {
    { { 11, -350 } },
    { { 11, -350 } },
    { { 11, -450 }, { 2, gains = 'hidden' } },
  }, great = true },
  { 'pumpernell', { 'Boo!', '哇！' }, {
    { { 8, -440 }, { 8, gains = 'meek' } },
  } },
  { 'pumpernell', { 'Night Light', '小夜灯' }, {
    { { 1, 300 }, { 2, 300 }, { 3, 300 }, { 4, 300 }, { 5, 300 }, { 6, 300 }, { 1, gains = 'guarded' }, { 2, gains = 'guarded' },
      { 3, gains = 'guarded' }, { 4, gains = 'guarded' }, { 5, gains = 'guarded' }, { 6, gains = 'guarded' }, { 2, gains = 'loud' } },
  }, great = true },
  { 'madame orbel', { 'I Saw That', '我看见了' }, {
    { { 11, -540 } },
  } },
  { 'madame orbel', { 'I See Pillows', '我看见枕头' }, {
    { { 8, -300 }, { 8, gains = 'asleep' } },
    { { 1, gains = 'lucky' }, { 2, gains = 'lucky' }, { 3, gains = 'lucky' }, { 4, gains = 'lucky' }, { 5, gains = 'lucky' },
      { 6, gains = 'lucky' } },
  }, great = true },
  { 'fizzlebeard', { 'Catch!', '接着！' }, {
    { { 11, -490 }, { 11, gains = 'hot' } },
  } },
  { 'fizzlebeard', { 'My Lovely Beard', '我漂亮的胡子' }, {
    { { 7, -440 }, { 8, -440 }, { 9, -440 }, { 10, -440 }, { 11, -440 }, { 12, -440 }, { 7, gains = 'hot' }, { 8, gains = 'hot' },
      { 9, gains = 'hot' }, { 10, gains = 'hot' }, { 11, gains = 'hot' }, { 12, gains = 'hot' } },
    { { 2, -150 } },
  }, great = true },
  { 'rattlebones', { 'Rib Solo', '肋骨独奏' }, {
    { { 8, -160 } },
    { { 9, -160 } },
    { { 7, -160 } },
    { { 12, -160 } },
  } },
  { 'rattlebones', { 'Falling Apart', '散架金曲' }, {
    { { 7, -275 }, { 8, -275 }, { 9, -275 }, { 10, -275 }, { 11, -275 }, { 12, -275 }, { 7, gains = 'silent' }, { 8, gains = 'silent' },
      { 9, gains = 'silent' }, { 10, gains = 'silent' }, { 11, gains = 'silent' }, { 12, gains = 'silent' } },
    { { 2, 450 } },
  }, great = true },
  { 'lunetta', { 'Moonbeam', '一束月光' }, {
    { { 8, -530 } },
  } },
  { 'lunetta', { 'The Borrowed Moon', '借来的月亮' }, {
    { { 8, -600 } },
    { { 9, -600 } },
    { { 7, -700 } },
  }, great = true },
  { 'thistlewick', { 'Toadstool Lift', '蘑菇电梯' }, {
    { { 8, -520 } },
  } },
  { 'thistlewick', { 'No Way Out', '没有出口' }, {
    { { 7, -310 }, { 8, -310 }, { 9, -310 }, { 10, -310 }, { 11, -310 }, { 12, -310 }, { 7, gains = 'dizzy' }, { 8, gains = 'dizzy' },
      { 9, gains = 'dizzy' }, { 10, gains = 'dizzy' }, { 11, gains = 'dizzy' }, { 12, gains = 'dizzy' } },
  }, great = true },
  { 'fenna', { 'Two for One', '买一送一' }, {
    { { 8, -260 } },
    { { 8, -260 }, { 8, energy = -20 }, { 2, energy = 20 } },
  } },
  { 'fenna', { 'Finders Keepers', '捡到归我' }, {
    { { 8, -850 }, { 8, energy = -50 }, { 2, 300 } },
  }, great = true },
  { 'oakram', { 'Slow Branch', '慢慢来一棍' }, {
    { { 8, -560 } },
  } },
  { 'oakram', { 'Now I Am Angry', '现在我生气了' }, {
    { { 7, -550 }, { 8, -550 }, { 9, -550 }, { 7, gains = 'slow' }, { 8, gains = 'slow' }, { 9, gains = 'slow' } },
    { { 2, 550 }, { 2, gains = 'loud' } },
  }, great = true },
  { 'bearnadette', { 'Careful Hug', '轻轻抱抱' }, {
    { { 8, -580 } },
  } },
  { 'bearnadette', { 'May I Have This Dance', '请你跳支舞' }, {
    { { 7, -350 }, { 8, -350 }, { 9, -350 } },
    { { 7, -375 }, { 8, -375 }, { 9, -375 }, { 2, gains = 'brave' } },
  }, great = true },
  { 'pip acorn', { 'Bouncy Acorn', '弹弹橡果' }, {
    { { 8, -310 } },
    { { 9, -275 } },
  } },
  { 'pip acorn', { 'Nobody Looks Down', '没人往下看' }, {
    { { 8, -1050 }, { 8, gains = 'dented' } },
  }, great = true },
  { 'mirabog', { 'Just a Sip', '就尝一口' }, {
    { { 11, -410 }, { 11, gains = 'queasy' } },
  } },
  { 'mirabog', { 'Soup for Everyone', '人人有汤喝' }, {
    { { 7, -250 }, { 8, -250 }, { 9, -250 }, { 10, -250 }, { 11, -250 }, { 12, -250 }, { 7, gains = 'queasy' }, { 8, gains = 'queasy' },
      { 9, gains = 'queasy' }, { 10, gains = 'queasy' }, { 11, gains = 'queasy' }, { 12, gains = 'queasy' } },
    { { 1, 375 }, { 2, 375 }, { 3, 375 }, { 4, 375 }, { 5, 375 }, { 6, 375 } },
  }, great = true },
  { 'sorrel', { 'Loud Twig', '树枝好响' }, {
    { { 11, -560 } },
  } },
  { 'sorrel', { 'Shh', '嘘' }, {
    { { 7, -460 }, { 8, -460 }, { 9, -460 }, { 10, -460 }, { 11, -460 }, { 12, -460 } },
  }, great = true },
  { 'bumbeline', { 'A Spoon of Honey', '一勺蜂蜜' }, {
    { { 1, 400 }, { 1, gains = 'cosy' } },
  } },
  { 'bumbeline', { 'Ask the Bees', '问问小蜜蜂' }, {
    { { 7, -210 }, { 8, -210 }, { 9, -210 }, { 10, -210 }, { 11, -210 }, { 12, -210 } },
    { { 7, -210 }, { 8, -210 }, { 9, -210 }, { 10, -210 }, { 11, -210 }, { 12, -210 } },
    { { 1, 300 }, { 2, 300 }, { 3, 300 }, { 4, 300 }, { 5, 300 }, { 6, 300 } },
  }, great = true },
  { 'rondel', { 'Bonk', '咚' }, {
    { { 8, -400 } },
  } },
  { 'frost giant', { 'Foot Down', '跺跺脚' }, {
    { { 7, -360 }, { 8, -360 }, { 9, -360 } },
  } },
  { 'frost giant', { 'Cold Nose', '冷鼻子' }, {
    { { 8, -575 }, { 8, gains = 'frozen' } },
  } },
  { 'frost giant', { 'Winter Again', '又是冬天' }, {
    { { 7, -350 }, { 8, -350 }, { 9, -350 }, { 10, -350 }, { 11, -350 }, { 12, -350 } },
    { { 8, gains = 'frozen' }, { 7, gains = 'slow' }, { 8, gains = 'slow' }, { 9, gains = 'slow' }, { 10, gains = 'slow' }, { 11, gains = 'slow' },
      { 12, gains = 'slow' } },
  }, great = true },
  { 'postman', { 'Sign Here', '请签收' }, {
    { { 8, -480 } },
  } },
  { 'postman', { 'Special Delivery', '特快专递' }, {
    { { 8, -900 }, { 8, gains = 'dizzy' } },
  }, great = true },
  { 'ghost', { 'Knock Knock', '咚咚，谁呀' }, {
    { { 11, -470 }, { 11, gains = 'meek' } },
  } },
  { 'ghost', { 'Nobody Home', '没人在家' }, {
    { { 7, -380 }, { 8, -380 }, { 9, -380 }, { 7, gains = 'silent' }, { 8, gains = 'silent' }, { 9, gains = 'silent' } },
  }, great = true },
  { 'cannon', { 'Stand Back', '请退后' }, {
    { { 7, -300 }, { 8, -300 }, { 9, -300 }, { 10, -300 }, { 11, -300 }, { 12, -300 } },
  } },
}
